/*
 * Tests which panel of a request is open: at first, after clicks on the headers, and after the
 * checks of the form. The first test needs only FormSections. The second renders the panels and
 * reads aria-expanded, so it covers the way from a click to FormSections and back to the screen.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { FormSections } from '../form-sections';
import { ReclamoSectionsComponent } from './reclamo-sections.component';

it('the first panel is open if a request has only documents', () => {
  const panels = [
    { kind: 'reading', title: 'Allegati' },
    { kind: 'uploads', title: 'Caricamenti' },
  ] as const;
  // Neither panel has a control, so there is none to fill in and the first panel becomes the
  // current one.
  expect(new FormSections(signal(panels)).isOpen(panels[0])).toBe(true);
});

it('"AVANTI" and "INVIA" open the panel in which something is missing', async () => {
  const builder = TestBed.inject(QorFormBuilder);
  const section = (title: string, value: string) => ({
    kind: 'fields' as const,
    title,
    control: builder.group({ field: builder.input(value, title, { required: true }) }),
  });
  // Both fields are required and empty, so both sections are invalid from the start.
  const sections = new FormSections(signal([section('Guasto', ''), section('Sopralluogo', '')]));
  const fixture = TestBed.createComponent(ReclamoSectionsComponent);
  const documents = { lacksReading: signal(false), lacksUpload: signal(false) };
  fixture.componentRef.setInput('model', { sections, documents, startsAsView: false });
  await fixture.whenStable();
  const headers: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('mat-expansion-panel-header')];
  const open = () => headers.map((header) => header.getAttribute('aria-expanded') === 'true');
  expect(open()).toEqual([true, false]);

  const press = async (header: HTMLElement) => {
    header.click();
    await fixture.whenStable();
    return open();
  };
  expect(await press(headers[1])).toEqual([false, true]);
  // A second press folds the panel, but it stays the current one.
  expect(await press(headers[1])).toEqual([false, false]);
  // Checks the current panel, "Sopralluogo", although it is folded and "Guasto" is invalid too. It
  // opens again instead of moving on.
  sections.next();
  await fixture.whenStable();
  expect(open()).toEqual([false, true]);
  // "INVIA" opens the first invalid panel.
  sections.openFirstError();
  await fixture.whenStable();
  // The search begins at the top, not at the current panel, so "Guasto" takes the place of
  // "Sopralluogo".
  expect(open()).toEqual([true, false]);
});
