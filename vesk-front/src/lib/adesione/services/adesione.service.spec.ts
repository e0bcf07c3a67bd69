/*
 * Checks which answers of the repository count as an offer, and that the formulas of an accepted
 * one are compiled. A stub replaces the repository and answers synchronously through `of`, so the
 * results can be checked right after `subscribe`.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AdesioneConfig } from '@vesk-common/adesione/models/adesione';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { AdesioneService } from './adesione.service';

const adesione = { idAdesione: 4 };
/**
 * The least that is accepted: the parts must be present, but may be empty.
 */
const template = { header: {}, layout: [], settings: {} };

it.each<[string, object | null, boolean]>([
  ['that is null', null, false],
  ['without `adesione`', { template }, false],
  ['without a template', { adesione, template: null }, false],
  ['without steps', { adesione, template: { ...template, layout: null } }, false],
  ['with an empty template', { adesione, template }, true],
])('an answer %s, %o, is a usable offer: %s', (_, config, isUsable) => {
  const repository = { getByToken: () => of(config) };
  TestBed.configureTestingModule({ providers: [{ provide: AdesioneRepository, useValue: repository }] });
  // Collecting the answers in a list also catches a missing or a second one.
  const offers: (AdesioneConfig | null)[] = [];
  TestBed.inject(AdesioneService)
    .getAdesioneByToken('abc')
    .subscribe((offer) => offers.push(offer));
  expect(offers).toEqual([isUsable ? config : null]);
});

it('the formulas of an offer are compiled', () => {
  // The compiled expression is written into this very object, so the test can look at it without
  // the emitted offer.
  const Pdr = { hiddenExpressionFormula: 'EE.IdMercatoProvenienza == 2' };
  const config = { adesione, template: { ...template, settings: { EE: {}, GAS: { Pdr } } } };
  const repository = { getByToken: () => of(config) };
  TestBed.configureTestingModule({ providers: [{ provide: AdesioneRepository, useValue: repository }] });
  // Nothing runs before the subscription, so it is needed even though its result is ignored.
  TestBed.inject(AdesioneService).getAdesioneByToken('abc').subscribe();
  expect(Pdr).toHaveProperty('hiddenExpression');
});
