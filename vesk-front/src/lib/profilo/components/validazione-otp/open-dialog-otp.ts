/*
 * Opens the dialog that verifies a phone number and returns its reference, through which the
 * opener learns the result or closes it to ask for another number.
 */
import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { OtpDialogConfig, ValidazioneOtpDialogResult } from '../../models/otp.models';
import { ValidazioneOtpComponent } from './validazione-otp.component';

export function openDialogOtp(
  dialogService: MatDialog,
  config: OtpDialogConfig,
): MatDialogRef<ValidazioneOtpComponent, ValidazioneOtpDialogResult> {
  return dialogService.open(ValidazioneOtpComponent, {
    // Without a phone number the dialog has only a heading.
    autoFocus: 'input, h2[tabindex]',
    minWidth: '320px',
    data: config,
  });
}
