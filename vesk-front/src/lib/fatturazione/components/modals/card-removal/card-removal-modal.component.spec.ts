import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { of, throwError } from 'rxjs';
import { FattureService } from '../../../services/fatture.service';
import { CardRemovalModalComponent } from './card-removal-modal.component';

it.each<[string, number, string | null, boolean, string]>([
  ['is lost, and the card is gone', 0, null, true, 'Sto rimuovendo la carta'],
  ['is lost, and another card is stored', 0, 'new', true, 'Sto rimuovendo la carta'],
  ['is lost, and the card is still there', 0, 'card', false, 'Non sappiamo se la carta è stata rimossa'],
  ['knows no such card', 404, null, true, 'Sto rimuovendo la carta'],
  ['is a refusal', 400, 'card', false, 'La carta non è stata rimossa'],
])(
  'claims of a removal only what the server has said, when its answer %s',
  async (_, status, cardToken, isRemoved, told) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const close = vi.fn();
    const fatture = {
      disableCreditCard: () => throwError(() => ({ status })),
      getDettaglio: () => of({ idfattura: 1, cardToken }),
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: FattureService, useValue: fatture },
        { provide: MatDialogRef, useValue: { close } },
        { provide: MAT_DIALOG_DATA, useValue: { idfattura: 1, cardToken: 'card' } },
      ],
    });
    const fixture = TestBed.createComponent(CardRemovalModalComponent);
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain(told);
    expect(close.mock.calls).toEqual(isRemoved ? [[true]] : []);
  },
);
