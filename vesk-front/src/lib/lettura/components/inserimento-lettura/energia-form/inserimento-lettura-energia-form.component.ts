/*
 * Shows and sends the registers of an electricity meter, as a concrete form on top of LetturaForm.
 * The sheet of the supply sets the layout: loadSheet asks for the number of bands and digits, and
 * readSheet turns them into field groups and validation rules. The controls for both layouts exist
 * from the start, and the groups decide which of them the template draws. readings and save then
 * turn the control values into the request.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { Observable, map } from 'rxjs';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { Utility } from '@vesk-common/enums/fornitura';
import { SchedaTecnicaEe } from '@vesk-front/sede/models/sede';
import { LetturaEnergiaSaveBody, LetturaSaveBody, RegistroEnergia } from '../../../models/lettura-save-body';
import { LetturaForm } from '../lettura-form/lettura-form';
import { LetturaFormFrameComponent } from '../lettura-form/lettura-form-frame.component';
import { RegisterFieldComponent } from '../lettura-form/register-field.component';
import { RegisterRules, registerRules } from '../lettura-form/registri';
import { REGISTRI_ENERGIA, getGruppiRegistri, readRefusal } from './registri-energia';

/** The form for a new reading of an electricity meter, with one time band or three. */
@Component({
  selector: 'zel-inserimento-lettura-energia-form, [zel-inserimento-lettura-energia-form]',
  imports: [LetturaFormFrameComponent, RegisterFieldComponent, QorResponsiveContainer],
  template: `
    <zel-lettura-form-frame>
      <div vyxContainer>
        @for (gruppo of gruppi(); track $index) {
          <div class="vyx-group">
            @for (registro of gruppo.registri; track registro.name) {
              <zel-register-field
                class="vyx-xs-12"
                unit="kWh"
                [class.vyx-md-4]="gruppo.registri.length > 1"
                [control]="registri[registro.name]"
                [label]="registro.label"
                [max]="gruppo.max"
              />
            }
          </div>
        }
      </div>
    </zel-lettura-form-frame>
  `,
  styleUrl: './inserimento-lettura-energia-form.component.scss',
  providers: [{ provide: LetturaForm, useExisting: InserimentoLetturaEnergiaFormComponent }],
  host: { '[style.display]': '"contents"' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoLetturaEnergiaFormComponent extends LetturaForm<
  RegistroEnergia,
  SchedaTecnicaEe,
  LetturaEnergiaSaveBody
> {
  readonly codUtility = Utility.Energia;
  readonly texts = { title: 'Nuova lettura Energia', success: 'A breve apparirà nello storico letture' };

  /**
   * Twelve controls: three quantities times F4, F1, F2 and F3. The template draws three of them
   * for a single band and nine otherwise.
   */
  protected readonly registri = this.createRegistri(REGISTRI_ENERGIA);

  /**
   * Kept from the sheet so that readings can send it along. It becomes null if the sheet has no
   * number, and the form then shows three bands.
   */
  private numeroFasce: number | null = 1;

  protected readonly gruppi = signal(getGruppiRegistri({ numeroFasce: 1 }));

  protected loadSheet(idsede: number): Observable<SchedaTecnicaEe | null | undefined> {
    // These must match the fields that getGruppiRegistri reads from the sheet, which are built as
    // "numeroCifre" plus the quantity.
    const digits = ['numeroCifreAttiva', 'numeroCifreReattiva', 'numeroCifrePotenza'];
    return this.loadSede(
      idsede,
      ['numeroFasce', ...digits].map((field) => `schedaTecnicaEeToday.${field}`),
    ).pipe(map(({ schedaTecnicaEeToday }) => schedaTecnicaEeToday));
  }

  protected readSheet(sheet: SchedaTecnicaEe): RegisterRules<RegistroEnergia> {
    this.numeroFasce = sheet.numeroFasce ?? null;
    this.gruppi.set(getGruppiRegistri(sheet));
    // With numeroFasce 1 this gives rules for LetturaAttivaF4, LetturaReattivaF4 and
    // LetturaPotenzaF4, of which only the first is required. Registers outside the layout get no
    // entry.
    return Object.fromEntries(
      this.gruppi().flatMap(({ registri, max, isRequired }) =>
        registri.map(({ name }) => [name, registerRules(max, isRequired)]),
      ),
    );
  }

  protected refusalOf = readRefusal;

  protected readings(): Omit<LetturaEnergiaSaveBody, keyof LetturaSaveBody> {
    // Reads all twelve controls, also those that are not drawn, so the body has a key for each
    // register.
    const registri = Object.fromEntries(
      REGISTRI_ENERGIA.map((name) => [name, this.registri[name].value]),
    ) as Record<RegistroEnergia, number | null>;
    return { numeroFasce: this.numeroFasce, ...registri };
  }

  protected save(lettura: LetturaEnergiaSaveBody): Observable<unknown> {
    return this.letture.saveLetturaEnergia(lettura);
  }
}
