import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FileDropDirective, FileSelectDirective } from './file-sources';
import { UploadQueue } from './upload-queue';

@Component({
  imports: [FileDropDirective, FileSelectDirective],
  template: `
    <div [veskFileDrop]="queue" (fileOver)="over.set($event)"></div>
    <input type="file" [veskFileSelect]="queue" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class SlotComponent {
  readonly queue = new UploadQueue({});
  readonly over = signal(false);
}

it('adds chosen and dropped files to the queue, and opens one window after a double click', () => {
  const fixture = TestBed.createComponent(SlotComponent);
  fixture.detectChanges();
  const { queue, over } = fixture.componentInstance;
  const [zone, picker] = (fixture.nativeElement as HTMLElement).children;
  const [chosen, dropped] = [new File([], 'chosen'), new File([], 'dropped')];
  const drag = (type: string, dataTransfer: object) => {
    const event = Object.assign(new Event(type, { cancelable: true }), { dataTransfer });
    zone.dispatchEvent(event);
    return event.defaultPrevented;
  };

  const press = (detail: number) =>
    picker.dispatchEvent(new MouseEvent('click', { detail, cancelable: true }));
  expect([press(1), press(2)]).toEqual([true, false]);
  Object.defineProperty(picker, 'files', { value: [chosen] });
  picker.dispatchEvent(new Event('change'));
  expect(drag('dragover', { types: ['text/plain'] })).toBe(false);
  expect(over()).toBe(false);
  // Otherwise the browser would open the file instead of the app.
  expect(drag('dragover', { types: ['Files'] })).toBe(true);
  expect(over()).toBe(true);
  expect(drag('drop', { files: [dropped] })).toBe(true);
  expect(over()).toBe(false);
  expect(queue.files()).toEqual([chosen, dropped]);
});
