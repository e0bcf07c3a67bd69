import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { NEVER, of } from 'rxjs';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { PrevisioniProduzioneService } from '../../services/previsioni-produzione.service';
import { InvioPrevisioniProduzioneComponent } from './invio-previsioni-produzione.component';

describe('forecasts of production', () => {
  const get = vi.fn();

  async function open(inputs: Partial<Record<keyof InvioPrevisioniProduzioneComponent, unknown>>) {
    const auth = { user: { idAnagrafica: 1 }, anagrafica: { idAnagrafica: 1 } };
    const service = {
      getFileUploader: () => ({ files: () => [] }),
      createUploadTextValidator: () => () => NEVER,
    };
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({ auth: () => auth })],
      providers: [
        { provide: SediService, useValue: { get } },
        { provide: PrevisioniProduzioneService, useValue: service },
      ],
    });
    const fixture = TestBed.createComponent(InvioPrevisioniProduzioneComponent);
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    const textsOf = (selector: string) =>
      [...page.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
    return { page, textsOf };
  }

  it.each([
    [{}, [], []],
    [{ tableTemplateEnabled: true }, ['Genera Template'], ['Template Tabellare']],
    [
      { columnTemplateEnabled: true, tableTemplateEnabled: true, fileUploadEnabled: true },
      ['Genera Template', 'Carica file'],
      ['Template Colonnare', 'Template Tabellare'],
    ],
  ])('go out in the ways that the page offers: %o', async (inputs, tabs, templates) => {
    get.mockReturnValue(of([{ idsede: 7, podpdr: 'IT1' }]));
    const { textsOf } = await open(inputs);
    expect(get).toHaveBeenLastCalledWith([1], [5], expect.any(Array), null, true);
    expect(textsOf('[role=tab]')).toEqual(tabs);
    expect(textsOf('mat-radio-button')).toEqual(templates);
    expect(textsOf('.mat-mdc-radio-checked')).toEqual(templates.slice(0, 1));
  });

  it.each([
    ['', "Per l'anagrafica selezionata non sono presenti sedi"],
    ['Nessun impianto', 'Nessun impianto'],
  ])('need a site: "%s"', async (noSediMessage, text) => {
    get.mockReturnValue(of([]));
    const { page } = await open({ noSediMessage, fileUploadEnabled: true });
    expect(page.textContent).toContain(text);
    expect(page.querySelector('mat-tab-group')).toBeNull();
  });
});
