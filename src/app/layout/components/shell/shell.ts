import { Directive, afterRenderEffect, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { getAuth } from '@vesk-common/auth/store-keys';
import { AuthService } from '../../../services/auth.service';
import { completedPath } from '../../completed-path';

/** Pages that nothing lies behind. */
const WITHOUT_BACK = ['/', '/login', '/offline'];

/** The frame of every page: toolbar, content, bottom bar. The login page stands alone. */
@Directive()
export abstract class Shell {
  readonly hasFornituraSelector = input(false);

  protected abstract readonly containerClass: string;
  protected abstract readonly backIcon: string;

  private readonly authService = inject(AuthService);
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly path = completedPath();
  private readonly router = inject(Router);

  protected readonly hasStarted = computed(() => !!this.router.lastSuccessfulNavigation());
  /** The page that was asked for waits for the server. */
  protected readonly isOnTheWay = computed(() => !!this.router.currentNavigation());
  protected readonly isAuthorized = computed(() => this.authService.isAuthorized(this.auth()));
  /** Who isn't signed in at the start is on the way to the login page. */
  protected readonly hasFrame = computed(
    () => this.path() !== '/login' && (this.hasStarted() || this.isAuthorized()),
  );
  protected readonly showBack = computed(() => !WITHOUT_BACK.includes(this.path()));

  constructor() {
    afterRenderEffect(() => this.hasStarted() && document.getElementById('start-screen')?.remove());
  }
}
