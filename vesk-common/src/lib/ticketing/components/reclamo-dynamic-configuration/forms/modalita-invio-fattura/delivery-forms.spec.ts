/*
 * Checks the customers' and the retailer's forms for the delivery of bills as the configuration
 * services create them, with only the HTTP service replaced. `create` builds a form and then
 * answers its request with `MODES`, so the tests see the fields after their choices have loaded.
 * They cover the state that the settings lead to, when an email is needed, and the shape in which
 * lists are stored.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormControl } from '@qor/forms/form-control';
import { HttpService } from '@vesk-common/http/http.service';
import { MotiviReclamoDynamicConfig } from '../../../../models/motivi-reclamo';
import { FormConfigurationService } from '../../providers/form-configuration.service';
import { SpecializedFormConfigurationServiceV2 } from '../../providers/specialized-form-configuration-v2.service';

/**
 * The two ids differ on purpose, so that mixing them up shows: "Carta" has the `valoreFlags` 2 and
 * the `idTipoInvioFattura` 12, which is the `valoreFlags` of "Fax".
 */
const mode = (valoreFlags: number, descrizione: string, hasEmail = false, visibile = true) => ({
  idTipoInvioFattura: valoreFlags + 10,
  valoreFlags,
  descrizione,
  hasEmail,
  visibile,
});
/**
 * The last two are never offered, one because it isn't visible and the other because of its value
 * 99. That leaves "Email", "Carta" and "Fax".
 */
const MODES = [
  mode(1, 'Email', true),
  mode(2, 'Carta'),
  mode(12, 'Fax'),
  mode(4, 'Nascosta', true, false),
  mode(99, 'Nessuna'),
];

describe('the forms for the delivery of bills', () => {
  const create = (
    environment: 'user' | 'admin',
    dynamicConfig?: MotiviReclamoDynamicConfig,
    forms: Type<Pick<FormConfigurationService, 'get'>> = FormConfigurationService,
  ) => {
    // The subject holds the answer back until the form exists, so a preset value has to outlast
    // the time without choices.
    const answers = new Subject<typeof MODES>();
    const get = vi.fn(() => answers);
    TestBed.configureTestingModule({ providers: [{ provide: HttpService, useValue: { get } }] });
    const form = TestBed.inject(forms).get(TicketGuid.ModalitaInvioFattura, environment, {
      dynamicConfig,
      isDisabled: of(false),
    })!;
    const control = (name: string) => form.formGroup.controls[name] as QorFormControl;
    // The names come in the order in which the group declares its controls, which a later test
    // relies on when it reads the first one.
    const hidden = () => Object.keys(form.formGroup.controls).filter((name) => control(name).hidden());
    answers.next(MODES);
    answers.complete();
    // Several fields use the modes, but they have to share one request.
    expect(get).toHaveBeenCalledOnce();
    return { control, formGroup: form.formGroup, hidden };
  };

  // Each row holds a name, the settings, the expected state and the labels offered. The state
  // lists the mode, whether it can be changed, whether the email is shown, and the update choice.
  // For example, with 1, 4 and 99 available and 2 preset, only "Email" is left, so the preset is
  // dropped and the mode is null.
  it.each<[string, MotiviReclamoDynamicConfig, unknown[], string[]]>([
    ['nothing is set', {}, [null, 'changes', 'email', null], []],
    [
      'one of the modes is set',
      { modalitaInvioFatturaDisponibili: [2, 1], modalitaInvioFatturaPredefinito: 2 },
      [2, 'changes', 'no email', null],
      ['Email', 'Carta'],
    ],
    [
      'the modes are stored as text',
      { modalitaInvioFatturaDisponibili: '[12]', modalitaInvioFatturaPredefinito: 12 },
      [12, 'changes', 'no email', null],
      ['Fax'],
    ],
    [
      'the modes are a list of texts',
      { modalitaInvioFatturaDisponibili: ['1', '2'], modalitaInvioFatturaPredefinito: '2' },
      [2, 'changes', 'no email', null],
      ['Email', 'Carta'],
    ],
    [
      'a mode is set that is not offered',
      { modalitaInvioFatturaDisponibili: [1, 4, 99], modalitaInvioFatturaPredefinito: 2 },
      [null, 'changes', 'email', null],
      ['Email'],
    ],
    [
      'a mode is set and no other one is offered',
      { modalitaInvioFatturaDisponibili: null, modalitaInvioFatturaPredefinito: '2' },
      [2, 'changes', 'no email', null],
      ['Carta'],
    ],
    [
      'the mode is fixed, and how the email is used',
      {
        modalitaInvioFatturaVisibile: false,
        modalitaInvioFatturaPredefinito: 1,
        modalitaDiAggiornamentoHidden: true,
        modalitaDiAggiornamentoPrevalorizzata: '1',
      },
      [1, 'stays', 'email', '0'],
      ['Email', 'Carta', 'Fax'],
    ],
    [
      'the mode is fixed and needs no email',
      {
        modalitaInvioFatturaVisibile: false,
        modalitaInvioFatturaPredefinito: 2,
        modalitaDiAggiornamentoPrevalorizzata: '1',
      },
      [2, 'stays', 'no email', '1'],
      ['Email', 'Carta', 'Fax'],
    ],
  ])('begin with the settings of the type: %s', (_, config, state, offered) => {
    const { control, formGroup } = create('user', config);
    const select = control('ModalitaInvioFatturaSelectMode');
    // `getRawValue` includes disabled controls, which `value` leaves out, so a fixed mode can be
    // read too.
    const raw = formGroup.getRawValue();
    expect([
      raw.ModalitaInvioFatturaSelectMode,
      select.enabled ? 'changes' : 'stays',
      control('Email').hidden() ? 'no email' : 'email',
      raw.SpecificaModalitaAggiornamento,
    ]).toEqual(state);
    // The order is that of `MODES`, not of the settings: `[2, 1]` still gives "Email" before
    // "Carta".
    expect(select.items().map(({ label }) => label)).toEqual(offered);
  });

  it('keep the preset mode in the app, also if others are offered', () => {
    // Mode 2 isn't among the available ones, and the other service would reset it to null. The
    // form is valid because this mode hides the required email fields.
    const config = { modalitaInvioFatturaDisponibili: [1], modalitaInvioFatturaPredefinito: 2 };
    const { control, formGroup } = create('user', config, SpecializedFormConfigurationServiceV2);
    expect([control('ModalitaInvioFatturaSelectMode').value, formGroup.valid]).toEqual([2, true]);
  });

  it('ask for an email only where bills come by email', () => {
    // The update choice is preset, so that only the email decides whether the form is valid.
    const { control, formGroup } = create('user', {
      modalitaInvioFatturaDisponibili: [1, 2],
      modalitaInvioFatturaPredefinito: 1,
      modalitaDiAggiornamentoPrevalorizzata: '1',
    });
    const seen = [formGroup.valid];
    for (const email of ['nessuno', 'a@b.it']) {
      formGroup.patchValue({ Email: email });
      seen.push(formGroup.valid);
    }
    // An empty email is an error while mode 1 is chosen. Mode 2 hides the field, which then no
    // longer counts.
    formGroup.patchValue({ Email: '' });
    control('ModalitaInvioFatturaSelectMode').setValue(2);
    expect([...seen, formGroup.valid]).toEqual([false, false, true, true]);
    expect(formGroup.getRawValue().SpecificaModalitaAggiornamento).toBe('1');
  });

  it('store each setting as a list or as text', () => {
    const { formGroup, hidden } = create('admin');
    // The form is invalid at first because the preset mode is required and starts at null.
    expect([formGroup.valid, formGroup.getRawValue()]).toEqual([
      false,
      {
        modalitaInvioFatturaDisponibili: null,
        modalitaInvioFatturaPredefinito: null,
        modalitaInvioFatturaVisibile: true,
        disabilitazioneAperturaTicketAnagrafica: null,
        modalitaDiAggiornamentoHidden: false,
        modalitaDiAggiornamentoPrevalorizzata: '0',
      },
    ]);
    // The two lists are converted in opposite directions: the text "[1,2]" comes out as a list,
    // and the list `[12]` as text.
    formGroup.patchValue({
      modalitaInvioFatturaDisponibili: '[1,2]',
      modalitaInvioFatturaPredefinito: 1,
      disabilitazioneAperturaTicketAnagrafica: [12],
      modalitaDiAggiornamentoHidden: true,
    });
    expect(formGroup.getRawValue()).toMatchObject({
      modalitaInvioFatturaDisponibili: [1, 2],
      disabilitazioneAperturaTicketAnagrafica: '[12]',
    });
    expect([formGroup.valid, hidden()]).toEqual([true, ['modalitaDiAggiornamentoPrevalorizzata']]);
    formGroup.patchValue({
      modalitaInvioFatturaVisibile: false,
      disabilitazioneAperturaTicketAnagrafica: [],
    });
    // Two fields are hidden by now, and this one is declared first.
    expect(hidden()[0]).toBe('modalitaInvioFatturaDisponibili');
    expect(formGroup.getRawValue().disabilitazioneAperturaTicketAnagrafica).toBe('[]');
  });
});
