/*
 * Lets plain functions fetch services while they build a form. They run when a form is asked for,
 * for example from `ngOnInit`, where Angular's `inject()` would throw for want of an injection
 * context.
 */
import { Injector, ProviderToken } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormsService } from '@vesk-common/forms/forms.service';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { MotiviReclamoService } from '../../../providers/motivi-reclamo.service';
import { TicketBancheUserErrorMessageService } from './ticket-banche-user-error-message.service';

/** Gives the functions that make forms access to the services of the app. */
export class InjectorWrapper {
  /**
   * Both configuration services pass the injector they got themselves. As they are provided in
   * root, services that a component provides for itself aren't found through it.
   */
  constructor(private readonly injector: Injector) {}

  get<T>(token: ProviderToken<T>): T {
    // No default is given, so a token without a provider throws.
    return this.injector.get(token);
  }

  getQorFormBuilder(): QorFormBuilder {
    return this.get(QorFormBuilder);
  }

  getQorFormsService(): QorFormsService {
    return this.get(QorFormsService);
  }

  getHttpService(): HttpService {
    return this.get(HttpService);
  }

  getAuthHttpService(): AuthHttpService {
    return this.get(AuthHttpService);
  }

  getLookupService(): LookupService {
    return this.get(LookupService);
  }

  getMotiviReclamoService(): MotiviReclamoService {
    return this.get(MotiviReclamoService);
  }

  /**
   * Getting the service registers no message yet; that takes a call of its `setErrorMessages`.
   */
  getTicketBancheUserErrorMessageService(): TicketBancheUserErrorMessageService {
    return this.get(TicketBancheUserErrorMessageService);
  }
}
