import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Subject } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { AdesioneStorageKey } from '../../models/storage-keys';
import { ConfirmContractSuccess, ValidEmailSuccess } from '../../stores/adesione-store/adesione.actions';
import { LinkValidationDialogComponent } from './link-validation-dialog.component';

function open(data: object) {
  const imported = new Subject<{ esito: boolean } | null>();
  const changed = new Subject<unknown>();
  const repository = {
    importContratto: vi.fn(() => imported),
    changeStepContratto: vi.fn(() => changed),
    trackQelmoEvent: vi.fn(() => new Subject()),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: AdesioneRepository, useValue: repository },
      { provide: MatDialogRef, useValue: {} },
      { provide: MAT_DIALOG_DATA, useValue: data },
    ],
  });
  const fixture = TestBed.createComponent(LinkValidationDialogComponent);
  const host: HTMLElement = fixture.nativeElement;
  const text = async () => {
    await fixture.whenStable();
    return host.textContent;
  };
  const press = async (label: string) =>
    [...host.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === label)?.click();
  return { text, press, imported, changed, repository };
}

afterEach(() => localStorage.clear());

it('says that a contract is complete once the server has completed it', async () => {
  localStorage.setItem(AdesioneStorageKey.CampagneMarketingCode, 'spring');
  const { text, press, imported, changed, repository } = open(new ConfirmContractSuccess('12', 't', 'auth'));
  expect(await text()).toContain('Sto verificando il link…');
  imported.next(null);
  expect(await text()).toContain('Non abbiamo la conferma');
  await press('Riprova');
  expect(await text()).toContain('Sto verificando il link…');
  imported.next({ esito: true });
  expect(await text()).toContain('Sto verificando il link…');
  changed.next(null);
  expect(await text()).toContain('Contratto completato');
  expect(repository.importContratto.mock.calls).toEqual([
    ['12', 'auth'],
    ['12', 'auth'],
  ]);
  expect(repository.changeStepContratto).toHaveBeenCalledWith('12', 'auth', 'complete');
  expect(repository.trackQelmoEvent.mock.calls).toEqual([['spring', '12']]);
});

it('lets somebody go on whose address is confirmed, with a contract that is not finished', async () => {
  const { text, imported, repository } = open(new ValidEmailSuccess('12', 't', 'auth'));
  imported.next({ esito: false });
  expect(await text()).toContain('Adesso puoi proseguire con il contratto.');
  expect(repository.changeStepContratto).not.toHaveBeenCalled();
  expect(repository.trackQelmoEvent).not.toHaveBeenCalled();
});
