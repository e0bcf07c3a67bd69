import { computed, inject } from '@angular/core';
import { LookupService } from '@vesk-common/lookup';
import { SitesError, checkSites } from '@vesk-common/ticketing/utils/sites-rule';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { OfferedSubjects } from '../../services/offered-subjects.service';
import { isAboutSites } from '../../utils/invoices-rule';
import { getReclamiSediLIConfig } from '../../utils/linked-items-configs';
import { siteLabel, sitesErrorText } from '../../utils/request-texts';
import { requestUtility, siteLinks } from '../../utils/save-body';
import { RequestContext, RequestSubjects, followPresent } from './request-subjects';

export class RequestSites implements RequestSubjects {
  readonly title = 'Indirizzi e punti di prelievo inerenti';
  readonly label = 'Indirizzi o punti di prelievo';
  readonly idName = 'idsede';
  readonly links = siteLinks;

  private readonly offers = inject(OfferedSubjects);
  private readonly lookup = inject(LookupService);

  readonly isAsked = computed(() => isAboutSites(this.request.config()));
  private readonly query = computed(() => {
    const { config, isSent } = this.request;
    const idAnagrafica = this.request.idAnagrafica();
    return this.isAsked() && idAnagrafica ? { config: config(), idAnagrafica, isSent: isSent() } : null;
  });

  readonly loaded = followSelection(this.query, (query) => this.offers.getSites(query));
  private readonly types = followSelection(
    () => this.isAsked() || null,
    () => this.lookup.getTipiSede(),
  );
  private readonly typeNames = computed(
    () => new Map((this.types.value() ?? []).map(({ id, description }) => [Number(id), description])),
  );

  private readonly offered = computed(() =>
    this.loaded.value()?.map((site) => ({ ...site, label: siteLabel(site), value: site.idsede })),
  );
  readonly items$ = followPresent(this.offered);
  readonly linked = getReclamiSediLIConfig(this.items$);

  constructor(private readonly request: RequestContext) {}

  check(chosen: readonly number[]): SitesError | null {
    return this.isAsked() ? checkSites(this.request.config(), chosen, this.loaded.value() ?? []) : null;
  }

  errorText(error: SitesError): string {
    return sitesErrorText(error, this.typeNames());
  }

  utility(chosen: readonly number[]): string | undefined {
    return requestUtility(this.request.config(), chosen, this.offered() ?? []);
  }
}
