/*
 * Turns a token into an offer whose template is ready for use. Incomplete answers become null
 * before their formulas are touched, so callers have one case for an unusable offer. Errors of the
 * repository reach the subscriber unchanged.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { AdesioneConfig } from '@vesk-common/adesione/models/adesione';
import { FIELDS_SETTINGS } from '../const/fields-settings';
import { compileFormulas } from '../helpers/compile-formulas';

/** Loads offers, and compiles the formulas of their templates. */
@Injectable({ providedIn: 'root' })
export class AdesioneService {
  private readonly repository = inject(AdesioneRepository);

  /** Null if the offer doesn't exist or lacks data. */
  getAdesioneByToken(token: string): Observable<AdesioneConfig | null> {
    return this.repository.getByToken(token).pipe(
      map((config) => {
        // The fallback lets a missing config or template reach the check below instead of throwing
        // here.
        const { header, layout, settings } = config?.template ?? {};
        if (!config?.adesione || !header || !layout || !settings) {
          return null;
        }
        // Changes `config` itself, so the offer returned next has the expressions. It has to
        // follow the check, because it can't read settings that are null.
        compileFormulas(config.template, FIELDS_SETTINGS);
        return config;
      }),
    );
  }
}
