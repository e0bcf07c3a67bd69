/*
 * Checks that the length limit of the subject binds only a customer who can edit it: a hidden or
 * read-only subject of 51 letters leaves the form valid, an editable one doesn't.
 */
import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { requestForm } from './request-form';

it.each<[string, MotiviReclamoConfig, boolean]>([
  ['that is hidden', { oggettoHidden: true }, true],
  ['that can only be read', { oggettoReadonly: true }, true],
  ['of the customer', {}, false],
])('a subject %s, of 51 letters: %o is valid: %s', (_, motiviReclamoConfig, isValid) => {
  const config = { motiviReclamoConfigResource: { motiviReclamoConfig, motiviReclamoDynamicConfig: null } };
  const stored = { reclamo: { motivoReclamo: 'a'.repeat(51), dettagli: 'b' } } as ReclamoResourceWithConfig;
  const form = requestForm(TestBed.inject(QorFormBuilder), config, { idMotivoReclamo: 1 }, stored, {});
  // The length is compared too, so that a form which is valid because its text was cut short fails
  // the test.
  expect([form.valid, form.getRawValue().request.motivoReclamo?.length]).toEqual([isValid, 51]);
});
