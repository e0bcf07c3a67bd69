import { computed, inject } from '@angular/core';
import { LookupService } from '@vesk-common/lookup';
import { SitesError, checkSites, selectableSites } from '@vesk-common/ticketing/utils/sites-rule';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { ReclamoSediService } from '../../services/reclamo-sedi.service';
import { isAboutInvoices } from '../../utils/invoices-rule';
import { getReclamiSediLIConfig } from '../../utils/linked-items-configs';
import { siteLabel, sitesErrorText } from '../../utils/request-texts';
import { requestUtility, siteLinks } from '../../utils/save-body';
import { RequestContext, RequestSubjects, followPresent } from './request-subjects';

export class RequestSites implements RequestSubjects {
  readonly title = 'Indirizzi e punti di prelievo inerenti';
  readonly label = 'Indirizzi o punti di prelievo';
  readonly idOf = ({ idsede }: { idsede: number }) => idsede;
  readonly links = siteLinks;

  private readonly sedi = inject(ReclamoSediService);
  private readonly lookup = inject(LookupService);

  readonly isAsked = computed(() => {
    const config = this.request.config();
    return !isAboutInvoices(config) && config.maxNumeroSedi !== 0;
  });
  private readonly query = computed(() => {
    const idAnagrafica = this.request.idAnagrafica();
    // One that was named before may have no supply by now.
    const inSupply = Boolean(this.request.config().sediInFornitura) && !this.request.isView();
    return this.isAsked() && idAnagrafica ? { idAnagrafica, inSupply } : null;
  });

  readonly loaded = followSelection(this.query, ({ idAnagrafica, inSupply }) =>
    this.sedi.get(idAnagrafica, inSupply),
  );
  private readonly types = followSelection(
    () => this.isAsked() || null,
    () => this.lookup.getTipiSede(),
  );
  private readonly typeNames = computed(
    () => new Map((this.types.value() ?? []).map(({ id, description }) => [Number(id), description])),
  );

  private readonly offered = computed(() => {
    const sites = this.loaded.value();
    return (
      sites &&
      selectableSites(this.request.config(), sites).map((site) => ({
        ...site,
        label: siteLabel(site),
        value: site.idsede,
      }))
    );
  });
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
