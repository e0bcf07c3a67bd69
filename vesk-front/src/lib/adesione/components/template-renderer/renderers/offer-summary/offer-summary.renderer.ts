/*
 * Builds the lists of an offer summary from the store, the product prices and the billing
 * frequencies, and can switch the customer to a twin offer. Signals from the store give the
 * product and the customer's choices; these select what to load, and `lists` joins them with the
 * loaded values into rows. The configured sections decide which of the general rows appear, while
 * prices appear for each utility that the product has. Switching saves a draft, puts the twin's
 * token into the address and reloads the page.
 */
import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { OfferSummarySection } from '@vesk-common/adesione/models/contract-template';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { retryUntilLoaded } from '@vesk-common/http/retry-until-loaded';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { withoutOffer } from '../../../../helpers/without-offer';
import {
  getStore,
  selectConfigState,
  selectStateFn,
} from '../../../../stores/adesione-store/adesione.selectors';
import { writeDraft } from '../../../../utils/contract-draft';
import { SummaryList, priceRows, summaryRow } from './summary-rows';

interface OfferSummaryConfig {
  showSections?: readonly OfferSummarySection[];
}

const selectTaglia = selectStateFn(({ model }) => model.Custom?.taglia);
const selectIdFrequenza = selectStateFn(({ model }) => model.Pagamento?.IdPagamentoFrequenza);

const { Carica, ChangeAdesione, FrequenzaFatturazione, ProductName, Utility } = OfferSummarySection;

const UTILITIES = [
  {
    code: 'ee',
    name: 'energy',
    label: 'Energia Elettrica',
    id: 'idProdottoEE',
    navigation: 'idProdottoEENavigation',
  },
  { code: 'gas', name: 'gas', label: 'Gas', id: 'idProdottoGAS', navigation: 'idProdottoGASNavigation' },
] as const;

/** Shows the offer. Missing values are left out, except prices. */
@Component({
  selector: 'zelk-offer-summary-renderer',
  imports: [LoadStateComponent, MatButton],
  templateUrl: './offer-summary.renderer.html',
  styleUrl: './offer-summary.renderer.scss',
  // Embedding pages style it by its classes.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfferSummaryRenderer extends QorFormControlRendererBase<OfferSummaryConfig> {
  private readonly adesioni = inject(AdesioneRepository);
  private readonly lookup = inject(LookupService);
  private readonly page = inject(PageLocation);
  private readonly store = inject(Store);

  private readonly state = this.store.selectSignal(getStore);
  private readonly taglia = this.store.selectSignal(selectTaglia);
  private readonly idFrequenza = this.store.selectSignal(selectIdFrequenza);
  private readonly config = this.store.selectSignal(selectConfigState);
  /**
   * Without `showSections` the set is empty and no section is enabled. The price lists do not
   * consult it, so they still appear.
   */
  private readonly sections = new Set(this._config.showSections);

  private readonly prodotto = computed(() => this.config()?.adesione.adesioneProdotti?.[0]);
  /**
   * Each utility follows its own product id. Null selects nothing, so a product without gas asks
   * for no gas prices, and a changed id starts a new selection for which an older answer must not
   * be shown.
   */
  private readonly utilities = UTILITIES.map((utility) => ({
    ...utility,
    prezzi: followSelection(
      () => {
        const idProdotto = this.prodotto()?.[utility.id];
        return idProdotto ? { idProdotto } : null;
      },
      ({ idProdotto }) => this.adesioni.getPrezziProdotto(idProdotto),
    ),
  }));
  /**
   * A template without this section, or an offer without a product, needs no lookup, so null keeps
   * the call from being made.
   */
  private readonly frequenze = followSelection(
    () => (this.isSectionEnabled(FrequenzaFatturazione) && this.prodotto() ? true : null),
    () => retryUntilLoaded(this.lookup.getFrequenzepagamento()),
  );

  /** The button that changes to the twin offer. */
  protected readonly twin = computed(() => {
    const { twinToken, twinTokenButtonLabel } = this.config()?.adesione ?? {};
    return this.isSectionEnabled(ChangeAdesione) && twinToken ? { label: twinTokenButtonLabel } : null;
  });

  /** Each utility has its own list of prices. */
  protected readonly lists = computed((): SummaryList[] | null => {
    // Null means that there is no product, while an empty array means a product with nothing to
    // show.
    const prodotto = this.prodotto();
    if (!prodotto) {
      return null;
    }
    const taglia = this.taglia();
    const idFrequenza = this.idFrequenza();
    // The contract holds just an id, and the text comes from the lookup. With id 2 and the entries
    // 1 'Mensile' and 2 'Bimestrale', the row says 'Bimestrale'. An id that is still unmatched
    // after loading gives null, which drops the row.
    const frequenza = this.frequenze.value()?.find(({ id }) => id === idFrequenza);
    return [
      {
        name: 'intera-offerta',
        rows: this.enabledRows(
          [Carica, 'carica-section', 'Carica mensile', taglia ? `${taglia} € al mese` : null],
          [
            FrequenzaFatturazione,
            'fatturazione-section',
            'Periodo di fatturazione',
            // The row keeps its place while its value loads.
            frequenza?.description || (idFrequenza && this.frequenze.isLoading() ? '' : null),
          ],
        ),
      },
      ...this.utilities
        .filter(({ id }) => prodotto[id])
        .flatMap(({ code, name, label, navigation, prezzi }) => {
          // Without prices the rows are empty, and `missing` carries the load state instead. The
          // filter at the end keeps such a list, so the template can tell about the loading or its
          // failure.
          const prices = prezzi.value();
          return [
            {
              rows: this.enabledRows(
                [Utility, `${name}-section`, 'Utility', label],
                [
                  ProductName,
                  `prodotto-${name}-section`,
                  'Prodotto',
                  prodotto[navigation]?.descrINFattura ?? '',
                ],
              ),
            },
            {
              name: `prezzi-prodotto-${code}-container`,
              rows: prices ? priceRows(code, prices) : [],
              missing: prices ? undefined : prezzi,
            },
          ];
        }),
    ].filter(({ rows, missing }: SummaryList) => rows.length || missing);
  });

  isSectionEnabled(section: OfferSummarySection): boolean {
    return this.sections.has(section);
  }

  /** Opens the twin offer with a reload, which restores the draft. A link would begin a new contract. */
  changeAdesione(): void {
    const { config, extraModel, model } = this.state();
    const token = config?.adesione.twinToken;
    if (token) {
      // The stage goes along with its token, or not at all if the contract has no `IdStage` yet.
      const { IdStage, Token } = extraModel;
      const stage = IdStage ? { IdStage, Token } : undefined;
      // The draft must be written before the reload, which discards the state in memory. The
      // address must change before it too, or the same offer would open again.
      writeDraft({ token, stage, typed: withoutOffer(model, config) });
      const address = new URL(this.page.href);
      // `set` replaces the first `token` and removes further ones, and leaves the other
      // parameters: `?a=1&token=casa&token=old` becomes `?a=1&token=altra`.
      address.searchParams.set('token', token);
      this.page.replaceState(address.href);
      this.page.reload();
    }
  }

  /** The rows that the template enables and that have a text. */
  private enabledRows(...rows: [OfferSummarySection, string, string, string | null][]) {
    // Just null drops a row. An empty text keeps it, which the billing period uses while it loads.
    return rows.flatMap(([section, name, label, text]) =>
      this.isSectionEnabled(section) && text !== null ? summaryRow(name, label, text) : [],
    );
  }
}
