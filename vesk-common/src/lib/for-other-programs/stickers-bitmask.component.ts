import {
  ChangeDetectionStrategy,
  Component,
  Injector,
  OnInit,
  afterNextRender,
  forwardRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import {
  ControlValueAccessor,
  FormControl,
  FormGroup,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
  ValidationErrors,
  Validator,
} from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { Observable, take } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { ListItemsPipe } from '@qor/select/list-item';
import { QorSelect } from '@qor/select/select.component';
import { hexBitmask, hexEquals } from '@vesk-common/tags/hex';
import { StickerType, StickersCatalogue } from '../stickers/models/stickers-catalogue';
import { StickersSelection } from '../tags/stickers-selection';
import { filterStickerTypes } from './stickers';
import { OrderByPipe } from './pipes';

export interface StickersBitmaskConfig extends StickersCatalogue {
  /** Pairs that are in use: the mask of the required tags, "|", and the mask of the excluded tags. */
  existingStickersBitmasks?: string[];
}

/** Chooses tags that a record must have, and tags that it must not have. */
@Component({
  selector: 'stickers-bitmasks',
  imports: [ListItemsPipe, MatFormFieldModule, QorSelect, ReactiveFormsModule],
  templateUrl: './stickers-bitmask.component.html',
  styleUrl: './stickers-bitmask.component.scss',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => StickersBitmasksComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => StickersBitmasksComponent), multi: true },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StickersBitmasksComponent
  extends ReactiveComponent
  implements OnInit, ControlValueAccessor, Validator
{
  /** Only the first value is used. */
  readonly config$ = input.required<Observable<StickersBitmaskConfig>>();
  readonly objectTypeCode = input.required<number>();
  readonly loaded = output<void>();

  private readonly injector = inject(Injector);
  private config?: StickersBitmaskConfig;
  private onChange?: (value: StickersSelection) => void;
  private onValidatorChange?: () => void;

  protected readonly isLoaded = signal(false);
  protected readonly offered = signal<StickerType[]>([]);
  protected readonly form = new FormGroup({
    stickersIncluded: new FormControl<string[]>([], { nonNullable: true }),
    stickersExcluded: new FormControl<string[]>([], { nonNullable: true }),
  });
  protected readonly lists = [
    { name: 'stickersIncluded', label: 'Stickers inclusi' },
    { name: 'stickersExcluded', label: 'Stickers esclusi' },
  ];
  protected readonly labelOf = ({ bitFlagHex }: StickerType) => this.getStickerLabel(bitFlagHex, true);

  ngOnInit(): void {
    this.subscribe(this.config$().pipe(take(1)), (config) => {
      this.config = config;
      this.form.setValidators([() => this.findTakenPair(), () => this.findContradiction()]);
      this.subscribe(this.form.valueChanges, () => this.onChange?.(this.form.getRawValue()));
      const types = filterStickerTypes(config.stickerTypes, config.objectTypes, this.objectTypeCode());
      this.offered.set(new OrderByPipe().transform(types, 'objectTypeCode', 'sticker'));
      this.setLoaded(true);
    });
  }

  writeValue(value: StickersSelection | null | undefined): void {
    if (value) {
      this.form.setValue({
        stickersIncluded: value.stickersIncluded ?? [],
        stickersExcluded: value.stickersExcluded ?? [],
      });
    }
  }

  registerOnChange(onChange: (value: StickersSelection) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(): void {}

  registerOnValidatorChange(onValidatorChange: () => void): void {
    this.onValidatorChange = onValidatorChange;
  }

  setDisabledState(isDisabled: boolean): void {
    if (isDisabled) {
      this.form.disable({ emitEvent: false });
    } else if (this.form.disabled) {
      this.form.enable({ emitEvent: false });
      // The outer control was checked before, while this form had no errors because it was disabled.
      this.onValidatorChange?.();
    }
  }

  /** Reports no error of a value that the form has written until the user changes it. */
  validate(): ValidationErrors | null {
    return this.hasUniqueStickersMaskError() || this.hasMutualExclusiveGroupError() ? this.form.errors : null;
  }

  hasUniqueStickersMaskError(): boolean {
    return this.shows('uniqueStickersMask');
  }

  hasMutualExclusiveGroupError(): boolean {
    return this.shows('mutualExclusiveGroup');
  }

  getStickersIncluded(): string[] {
    return this.form.controls.stickersIncluded.value;
  }

  getStickersExcluded(): string[] {
    return this.form.controls.stickersExcluded.value;
  }

  setStickerIncluded(value?: string[] | null): void {
    this.form.controls.stickersIncluded.setValue(value ?? []);
  }

  setStickerExcluded(value?: string[] | null): void {
    this.form.controls.stickersExcluded.setValue(value ?? []);
  }

  getStickerLabel(bitFlagHex: string, includeEntity = false): string {
    const type = this.config?.stickerTypes.find((known) => hexEquals(known.bitFlagHex, bitFlagHex));
    if (!type) {
      return `#${bitFlagHex}`;
    }
    const entity = includeEntity && this.getEntity(type.objectTypeCode);
    return `"${entity ? `${entity}: ` : ''}${type.sticker}"`;
  }

  getStickersList(bitFlagsHex?: string[] | null): string {
    return (bitFlagsHex ?? []).map((flag) => this.getStickerLabel(flag, true)).join(', ');
  }

  getEntity(objectTypeCode: number): string | undefined {
    return this.config?.objectTypes.find((type) => type.objectTypeCode === objectTypeCode)?.entity;
  }

  setLoaded(value: boolean): void {
    this.isLoaded.set(value);
    if (value) {
      afterNextRender(() => this.loaded.emit(), { injector: this.injector });
    }
  }

  private shows(error: string): boolean {
    return this.form.dirty && this.form.hasError(error);
  }

  private findTakenPair(): ValidationErrors | null {
    const chosen = [this.getStickersIncluded(), this.getStickersExcluded()].map(hexBitmask);
    const isTaken = this.config?.existingStickersBitmasks?.some((pair) => {
      const masks = pair.split('|');
      return chosen.every((mask, index) => hexEquals(masks[index] ?? '0', mask));
    });
    return isTaken ? { uniqueStickersMask: true } : null;
  }

  private findContradiction(): ValidationErrors | null {
    const excluded = this.getStickersExcluded();
    const both = this.getStickersIncluded().filter((flag) => excluded.includes(flag));
    return both.length ? { mutualExclusiveGroup: both } : null;
  }
}
