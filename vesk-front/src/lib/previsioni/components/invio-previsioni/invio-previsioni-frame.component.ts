/*
 * Joins the choice of a site, the download of a template and the two ways of sending a forecast
 * around one shared site form. The host passes itself as `show` for its switches, and its provider
 * decides which service stands behind `PrevisioniService`. Loaded sites become the options of the
 * site form, and the template switches become the radio options. The download checks both of its
 * forms itself, while `sendText` and `sendFile` check nothing and read the forms at the moment
 * they are called, so the caller has to check first.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatCard } from '@angular/material/card';
import { MatTabsModule } from '@angular/material/tabs';
import { Store } from '@ngrx/store';
import { Observable, filter, map } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followOptions } from '@vesk-common/loading/options';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { toSedeItem } from '@vesk-front/sede/models/sede-item';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { PrevisioniService } from '../../services/previsioni.service';
import { InvioPrevisioni } from './invio-previsioni';
import { downloadTemplateForm, sedeForm, uploadFileForm, uploadTextForm } from './invio-previsioni.forms';
import { checkWithSede } from './sede-form';
import { UploadFormComponent } from './upload-form.component';

const SITE_PROPERTIES = ['descrizioneSede', 'indirizzo', 'cap', 'localita', 'provincia'];

const NO_SEDI =
  "Per l'anagrafica selezionata non sono presenti sedi per cui generare template o inviare previsioni.";

/** The forms for forecasts of a site: a template to download, a pasted table, and a spreadsheet. */
@Component({
  selector: 'zel-invio-previsioni-frame',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    MatButton,
    MatCard,
    MatTabsModule,
    QorFormComponentDirective,
    UploadFormComponent,
  ],
  templateUrl: './invio-previsioni-frame.component.html',
  styleUrl: './invio-previsioni-frame.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvioPrevisioniFrameComponent {
  readonly show = input.required<InvioPrevisioni>();
  /** True offers only sites with a power plant of their own. */
  readonly isProduzione = input(false, { transform: booleanAttribute });

  /**
   * Resolved through the host component, which maps this token to the service for consumption or
   * for production, so one frame serves both.
   */
  private readonly previsioni = inject(PrevisioniService);
  private readonly sediService = inject(SediService);
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly forms = inject(QorFormBuilder);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * The flag is read inside the callback, because inputs are not yet set while fields are
   * initialised, and a read out there would give the default false.
   */
  protected readonly sedi = followOptions(followAnagrafiche(), (ids) =>
    this.sediService.get(ids, [TipoSede.Energia], SITE_PROPERTIES, null, this.isProduzione()),
  );
  private readonly templates = computed(() => [
    ...(this.show().columnTemplateEnabled() ? [{ value: 'column', label: 'Template Colonnare' }] : []),
    ...(this.show().tableTemplateEnabled() ? [{ value: 'table', label: 'Template Tabellare' }] : []),
  ]);
  /**
   * `||` makes an empty message fall back to the default as well, not only null or undefined.
   */
  protected readonly noSediMessage = computed(() => this.show().noSediMessage() || NO_SEDI);
  protected readonly hasTemplates = computed(() => this.templates().length > 0);

  private readonly notice = this.store
    .select(getAuth)
    .pipe(map(({ user }) => `Una notifica verrà comunque inviata all'indirizzo ${user?.email ?? ''}`));
  /**
   * The same queue goes to the file field and to `uploadForecastFile`, so choosing and sending
   * work on one object.
   */
  protected readonly uploader = this.previsioni.getFileUploader();

  /**
   * The options are null as long as there is no list of sites, and an empty array if the list came
   * back empty. It must be declared before the text form, which takes it as an argument.
   */
  protected readonly idSedeForm = sedeForm(
    this.forms,
    toObservable(computed(() => this.sedi.value()?.map(toSedeItem) ?? null)),
  );
  protected readonly downloadTemplateForm = downloadTemplateForm(this.forms, toObservable(this.templates));
  protected readonly uploadTextForm = uploadTextForm(
    this.forms,
    this.idSedeForm,
    this.previsioni.createUploadTextValidator(this.idSedeForm),
    this.notice,
  );
  protected readonly uploadFileForm = uploadFileForm(this.forms, this.uploader, this.notice);

  /** True while a forecast is sent, because it was checked for the chosen site. */
  protected readonly isSedeLocked = computed(
    () => this.uploadTextForm.locked() || this.uploadFileForm.locked(),
  );

  constructor() {
    // The page may switch the templates on after the first drawing.
    effect(() => {
      // With both switches on, this is 'column', which is also the first radio option.
      const first = this.show().columnTemplateEnabled() ? 'column' : 'table';
      const { templateType } = this.downloadTemplateForm.controls;
      // Setting the value from code doesn't make the control dirty, so a switch that comes later
      // can still move the preselection, until the customer picks a type.
      if (this.hasTemplates() && !templateType.dirty) {
        // Untracked, so that signals read while the value is set don't trigger this effect again.
        untracked(() => templateType.setValue(first));
      }
    });
  }

  protected downloadTemplate(): void {
    // The reference is passed explicitly, because this runs on a click, outside an injection
    // context.
    checkWithSede(this.idSedeForm, this.downloadTemplateForm)
      .pipe(filter(Boolean), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => {
        const { period, templateType } = this.downloadTemplateForm.getRawValue();
        // The period can't be null here, because it is required and the check has passed.
        const { start: From, end: To } = period!;
        this.previsioni.downloadTemplate(templateType, { idSede: this.sender().idSede, From, To });
      });
  }

  /**
   * An arrow function in a field, so that `this` survives when the function is handed over as a
   * value.
   */
  protected readonly sendText = (): Observable<unknown> => {
    const { forecastText, email } = this.uploadTextForm.getRawValue();
    const { idSede, idAnagrafica, idContatto } = this.sender();
    const text = { forecastText, email: email || null };
    return this.previsioni.uploadForecastText(idSede, text, idAnagrafica, idContatto);
  };

  /**
   * Unlike the text, the file goes out with the user's own address and the extra one in a single
   * field, as "own;extra". If both are missing, the field is left out.
   */
  protected readonly sendFile = (): Observable<unknown> => {
    const email = [this.auth().user?.email, this.uploadFileForm.getRawValue().email]
      .filter(Boolean)
      .join(';');
    const fields = { ...this.sender(), ...(email && { email }) };
    return this.previsioni.uploadForecastFile(this.uploader, fields);
  };

  /**
   * The assertions hold only after the site form was checked and while a user is signed in.
   */
  private sender() {
    const { anagrafica, user } = this.auth();
    return {
      idSede: this.idSedeForm.getRawValue().idSede!,
      idAnagrafica: anagrafica!.idAnagrafica,
      idContatto: user!.idContatto,
    };
  }
}
