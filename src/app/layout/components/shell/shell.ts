import { Directive, afterRenderEffect, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { AuthService } from '../../../services/auth.service';
import { completedPath } from '../../completed-path';

const PATHS_WITHOUT_BACK_BUTTON = ['/', '/login', '/offline'];

/** The frame of every page: toolbar, content and bottom bar. The login page has only its content. */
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
  protected readonly isNavigating = computed(() => !!this.router.currentNavigation());
  protected readonly isAuthorized = computed(() => this.authService.isAuthorized(this.auth()));
  /** False at the start for customers who aren't signed in, because the login page is about to open. */
  protected readonly hasFrame = computed(
    () => this.path() !== '/login' && (this.hasStarted() || this.isAuthorized()),
  );
  protected readonly showBack = computed(() => !PATHS_WITHOUT_BACK_BUTTON.includes(this.path()));

  constructor() {
    afterRenderEffect(() => this.hasStarted() && document.getElementById('start-screen')?.remove());
  }
}
