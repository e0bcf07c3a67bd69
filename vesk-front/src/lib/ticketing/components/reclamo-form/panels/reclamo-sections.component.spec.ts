import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { FormSections } from '../form-sections';
import { ReclamoSectionsComponent } from './reclamo-sections.component';

it('opens a panel that was closed when something in it is missing', async () => {
  const builder = TestBed.inject(QorFormBuilder);
  const section = (title: string, value: string) => ({
    kind: 'fields' as const,
    title,
    control: builder.group({ field: builder.input(value, title, { required: true }) }),
  });
  const sections = new FormSections(signal([section('Guasto', ''), section('Sopralluogo', 'a')]));
  const fixture = TestBed.createComponent(ReclamoSectionsComponent);
  const documents = { lacksReading: signal(false), lacksUpload: signal(false) };
  fixture.componentRef.setInput('request', { sections, documents, startsAsView: false });
  await fixture.whenStable();
  const headers: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('mat-expansion-panel-header')];
  const open = () => headers.map((header) => header.getAttribute('aria-expanded') === 'true');
  expect(open()).toEqual([true, false]);

  headers[0].click();
  await fixture.whenStable();
  expect(open()).toEqual([false, false]);
  sections.next();
  await fixture.whenStable();
  expect(open()).toEqual([true, false]);
});
