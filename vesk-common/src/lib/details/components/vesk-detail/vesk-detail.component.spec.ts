/*
 * Renders `vesk-detail` inside a small host screen and compares the text of its cards with the
 * expected lists. `open` creates the screen and sets its signals, and `cards` runs change
 * detection before it reads the page. A test can therefore change a signal and call `cards` again
 * to see the effect. The field definitions come from the registered source '[contratto]
 * dettaglio', and each configuration picks from them by `fieldRef`.
 */
import { ChangeDetectionStrategy, Component, LOCALE_ID, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { VeskDetailFieldDirective } from '../../directives/vesk-detail-field.directive';
import { VeskDetailGroupTitleDirective } from '../../directives/vesk-detail-group-title.directive';
import { DetailConfig, DetailSourceConfig } from '../../models/detail-config';
import { DetailSourceConfigService } from '../../providers/detail-source-config.service';
import { VeskDetailComponent } from './vesk-detail.component';

@Component({
  imports: [VeskDetailComponent, VeskDetailFieldDirective, VeskDetailGroupTitleDirective],
  template: `
    <vesk-detail [conf]="conf()" [source]="source()" [dataSet]="dataSet()">
      @if (custom()) {
        <ng-template veskDetailField="prodotto" let-field="field">own {{ field.label }}</ng-template>
        <ng-template veskDetailGroupTitle="sede" let-group="group">Own {{ group.label }}</ng-template>
      }
    </vesk-detail>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Screen {
  private readonly sources = inject(DetailSourceConfigService);
  readonly source = signal<DetailSourceConfig | undefined>(this.sources.getSource('[contratto] dettaglio'));
  readonly conf = signal<DetailConfig | undefined>(undefined);
  readonly dataSet = signal<object | undefined>(undefined);
  readonly custom = signal(false);
}

function open(conf: DetailConfig | undefined, dataSet?: object) {
  const fixture = TestBed.createComponent(Screen);
  fixture.componentInstance.conf.set(conf);
  fixture.componentInstance.dataSet.set(dataSet);
  const host: HTMLElement = fixture.nativeElement;
  const cards = () => {
    fixture.detectChanges();
    // Each card becomes a list with one text per child node. Angular leaves comment nodes as
    // anchors for its template blocks, and they would appear as extra entries.
    return [...host.querySelectorAll('.dalo-detail-card')].map((card) =>
      [...card.childNodes]
        .filter((node) => node.nodeType !== Node.COMMENT_NODE)
        .map((node) => node.textContent?.trim()),
    );
  };
  return { screen: fixture.componentInstance, cards };
}

const fields = (...refs: string[]) => refs.map((fieldRef) => ({ fieldRef }));

describe('VeskDetailComponent', () => {
  // The Italian locale gives the decimal comma in '0,00' and the day-first dates expected below.
  beforeEach(() => TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'it' }] }));

  it('shows the configured fields in one card, in their order, and what is missing as "-"', () => {
    const { cards, screen } = open(
      {
        fields: [
          ...fields('pod', 'pdr', 'currentCarica', 'unknown', 'datastipula', 'noteagenzia'),
          { fieldRef: 'cc', label: 'Conto' },
        ],
      },
      {
        codUtility: 'GAS',
        codicePunto: '0308',
        currentCarica: 0,
        dataStipula: '2024-03-05T23:30:00+05:00',
        noteAgenzia: new Date(2024, 2, 6),
        cc: 0,
      },
    );
    // 'GAS' selects the PDR label and leaves out `pod`, and the unknown reference shows nothing. A
    // zero amount is shown as '0,00 €', but the zero of the plain field `cc` as '-'.
    expect(cards()).toEqual([
      ['PDR0308', 'Carica Mensile0,00\u00a0€', 'Data Stipula05/03/24', 'Note Agenzia06/03/24', 'Conto-'],
    ]);

    screen.dataSet.set({ codUtility: 'EE', codicePunto: 'IT001' });
    expect(cards()).toEqual([['PODIT001', 'Carica Mensile-', 'Data Stipula-', 'Note Agenzia-', 'Conto-']]);

    screen.dataSet.set(undefined);
    // Without a data set there is no `codUtility`, so neither POD nor PDR appears, while the other
    // fields keep their place with '-'.
    expect(cards()).toEqual([['Carica Mensile-', 'Data Stipula-', 'Note Agenzia-', 'Conto-']]);

    screen.source.set(undefined);
    // Without a source no reference resolves, yet the card itself remains.
    expect(cards()).toEqual([[]]);
  });

  it('marks a state by its code, and shows "-" without a state', () => {
    const { cards, screen } = open({ fields: fields('statoriga') }, { statoRiga: 'Attivo', idmacroStato: 2 });
    expect(cards()).toEqual([['Stato Attivo']]);
    expect(document.querySelector('zel-state-mark')?.className).toContain('positive');
    // The code alone is not enough: without the text in `statoRiga`, the field counts as having no
    // state.
    screen.dataSet.set({ idmacroStato: 2 });
    expect(cards()).toEqual([['Stato-']]);
  });

  it('shows a card for each group that has something to show', () => {
    const { cards } = open(
      { grouped: true, fields: fields('idbanca', 'pod', 'prodotto') },
      { idbanca: 7, prodotto: 'Luce Casa' },
    );
    // The first entry of each card is the group title. Pagamento comes second although `idbanca`
    // is configured first, and `pod` is left out because the data set has no `codUtility`.
    expect(cards()).toEqual([
      ['Contratto', 'OffertaLuce Casa'],
      ['Pagamento', 'ID Banca7'],
    ]);
  });

  it("draws fields and titles with the screen's own templates", () => {
    const { cards, screen } = open(
      { grouped: true, fields: fields('indirizzo', 'prodotto') },
      { indirizzo: 'Via Roma 1' },
    );
    // Set before the first call of `cards`, so the templates are already there at the first
    // rendering.
    screen.custom.set(true);
    // The field template replaces label and value together. The title template applies to `sede`
    // only, so Contratto keeps its default title.
    expect(cards()).toEqual([
      ['Contratto', 'own Offerta'],
      ['Own Sede', 'IndirizzoVia Roma 1'],
    ]);
  });
});
