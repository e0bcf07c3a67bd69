/*
 * Puts one consent question to the customer and turns the answer into a save request. The fields
 * are initialised from the dialog data in order, so the consent is known before its title and
 * document link are looked up. Both buttons lead to one private method, which builds the request,
 * adds the contact channels for the commercial consent and then closes or saves. When the channels
 * are needed but absent, it loads them first and starts again with the same answer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { UserInfo } from '@vesk-common/auth/auth.models';
import { DetailSourceField } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { LookupBase } from '@vesk-common/lookup/models/lookup-base';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { findCanali } from '../../models/canali-contatto';
import { PrivacyLinks } from '../../models/privacy-config';
import { PRIVACY_FIELD_REF_TO_LINK } from '../../models/profile-fields';
import { PreferenzePrivacy } from '../../models/profilo.models';
import { EditPrivacyDialog } from '../edit-dialog';

export interface PrivacyDialogData {
  /** The dialog asks for the first consent only. */
  fields: readonly Pick<DetailSourceField, 'fieldRef' | 'prop' | 'label'>[];
  links?: PrivacyLinks;
  dataSet: Partial<UserInfo>;
  canaliContatto?: readonly LookupBase[];
}

/** Asks for an optional consent and saves the answer. */
@Component({
  selector: 'zel-edit-privacy-profilo, [zel-edit-privacy-profilo]',
  imports: [MatButton, MatDialogModule, MatIcon, MatIconButton, SendStateComponent],
  template: `
    @if (sending.hasFailed()) {
      <mat-dialog-content>
        <zel-send-state unknown="la tua scelta è stata salvata" [of]="sending" />
      </mat-dialog-content>
    } @else {
      <h2 mat-dialog-title class="vesk-retailer-text" [innerHTML]="title"></h2>
      @if (link) {
        <mat-dialog-content>
          <a target="_blank" rel="noopener" [href]="link">Leggi il documento</a>
        </mat-dialog-content>
      }
      <mat-dialog-actions align="end">
        @if (sending.isRunning()) {
          <button matButton type="button" disabled>…Sto salvando</button>
        } @else {
          <button matButton="tonal" type="button" (click)="decline()">NO</button>
          <button matButton="tonal" type="button" (click)="agree()">SÌ</button>
        }
      </mat-dialog-actions>
    }
    <button matIconButton mat-dialog-close class="vesk-dialog-close" type="button" aria-label="Chiudi">
      <mat-icon fontSet="material-icons-round">close</mat-icon>
    </button>
  `,
  styleUrl: './edit-privacy-profilo.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPrivacyProfiloComponent extends EditPrivacyDialog<PreferenzePrivacy> {
  private readonly data = inject<PrivacyDialogData>(MAT_DIALOG_DATA);
  /**
   * Only the first entry is used, so the caller has to pass at least one field. The initialisers
   * of title and link below read it and must stay after it.
   */
  private readonly field = this.data.fields[0];
  private readonly lookup = inject(LookupService);
  /**
   * Not readonly, because an answer may fill it in later.
   */
  private canali = this.data.canaliContatto;

  /** Contains HTML. */
  protected readonly title = this.field.label || this.titleOfConsent();
  /**
   * Undefined hides the whole block with the document link.
   */
  protected readonly link = this.linkOfConsent();

  agree(): void {
    this.answer(true);
  }

  decline(): void {
    this.answer(false);
  }

  private titleOfConsent(): string | undefined {
    // Runs only from a field initialiser, since inject() throws outside an injection context. A
    // click handler could not call it.
    const { fields = [] } = inject(DetailSourceConfigService).getSource('[profilo] privacy') ?? {};
    return fields.find(({ fieldRef }) => fieldRef === this.field.fieldRef)?.label;
  }

  private linkOfConsent(): string | undefined {
    // Two steps: the field reference gives the name of a link, and that name picks the address
    // from the configuration. Either may be absent.
    const link = PRIVACY_FIELD_REF_TO_LINK[this.field.fieldRef];
    return link && this.data.links?.[link];
  }

  private answer(agreed: boolean): void {
    const request: PreferenzePrivacy = { [this.field.prop]: agreed };
    // Other consents send a single property; this one also decides about the channels.
    if (this.field.fieldRef === 'privacycommerciale') {
      const { preferenzeCanaliContatto: chosen } = this.data.dataSet;
      if (agreed && !chosen && !this.canali) {
        // The profile could not load the channels.
        this.sending.run(findCanali(this.lookup), {
          done: (canali) => {
            this.canali = canali;
            // Enters answer(true) again. The list is set by now, and even an empty array is
            // truthy, so the lookup is not repeated.
            this.agree();
          },
        });
        return;
      }
      // A customer who has not chosen any channel agrees to all of them.
      const all = this.canali?.map(({ id }) => id).join(',');
      // With channels 1, 2 and 3 and no earlier choice this sends '1,2,3', while an earlier '3,1'
      // is kept as it is. A refusal sends null, which clears the choice.
      request.preferenzeCanaliContatto = agreed ? chosen || all : null;
    }
    // Closing without a result tells the opener that nothing was saved, so it does not reload.
    if (this.isStored(request, this.data.dataSet)) {
      this.dialogRef.close();
      return;
    }
    this.save(request);
  }
}
