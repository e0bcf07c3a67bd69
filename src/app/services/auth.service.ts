/*
 * Makes the function isUserAuthorized injectable, so that a class can get the check from the
 * injector.
 */
import { Injectable } from '@angular/core';
import { AuthState } from '@vesk-common/auth/auth.models';
import { isUserAuthorized } from '@vesk-front/auth/guards/authorize-widget.guard';

@Injectable({ providedIn: 'root' })
export class AuthService {
  isAuthorized(auth: AuthState): boolean {
    return isUserAuthorized(auth);
  }
}
