import { Injectable, Type } from '@angular/core';

type Load = () => Promise<Type<unknown>>;

/** The components that draw notifications, by their type. Each has the input `notice` and is loaded on first use. */
@Injectable({ providedIn: 'root' })
export class QorNotificationTemplateService {
  private readonly loads = new Map<string, Load>();
  private readonly loaded = new Map<string, Promise<Type<unknown>>>();

  registerTemplateType(type: string, load: Load): void {
    this.loads.set(type, load);
  }

  /** Returns the same promise each time, because templates call this at each check. */
  templateOf(type: string): Promise<Type<unknown>> | undefined {
    const template = this.loaded.get(type) ?? this.loads.get(type)?.();
    if (template) {
      this.loaded.set(type, template);
    }
    return template;
  }
}
