/*
 * Joins a screen's configuration, a detail source and a record into the data that the template
 * draws. The inputs feed a chain of computed signals: `loaded` tells a loading value from a plain
 * record, `record` takes one record out of either, and `definition` picks the fields and groups to
 * show for it. Templates placed in the content are kept in two maps by name, beside that chain.
 * Because all of this is derived from signals, a new record or configuration also evaluates the
 * `showFn` conditions again.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChildren, input } from '@angular/core';
import { propertyGetter } from '@dalo/table/property-getter';
import { EmptyStateComponent } from '../../../empty-state/empty-state.component';
import { LoadStateComponent } from '../../../loading/components/load-state/load-state.component';
import { StateMarkComponent } from '../../../state-mark/state-mark.component';
import { StateSource } from '../../../state-mark/state-tone';
import { LoadedValue } from '../../../loading/follow-selection';
import { VeskDetailFieldDirective } from '../../directives/vesk-detail-field.directive';
import { VeskDetailGroupTitleDirective } from '../../directives/vesk-detail-group-title.directive';
import { DetailConfig, DetailSourceConfig } from '../../models/detail-config';
import { detailDefinition, detailText, detailValue } from '../../models/detail-definition';

/** A record as labelled values. Its styles are global, because templates of screens use them too. */
@Component({
  selector: 'vesk-detail',
  imports: [EmptyStateComponent, LoadStateComponent, NgTemplateOutlet, StateMarkComponent],
  templateUrl: './vesk-detail.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskDetailComponent {
  readonly conf = input<DetailConfig | null>();
  readonly source = input<DetailSourceConfig | null>();
  /** A record, or one that loads: the detail then shows the state of loading. Of an array it shows the first record. */
  readonly dataSet = input<object | LoadedValue<object> | null>();
  /** Text for when there is no record. */
  readonly emptyState = input<string>();
  readonly emptyIcon = input('search_off');

  private readonly fields = contentChildren(VeskDetailFieldDirective);
  private readonly groupTitles = contentChildren(VeskDetailGroupTitleDirective);

  /**
   * A `reload` key marks a value that loads, so a plain record must not have a key of that name.
   * The check for null comes first because `in` throws on null and undefined.
   */
  protected readonly loaded = computed(() => {
    const record = this.dataSet();
    return record && 'reload' in record ? record : undefined;
  });
  /**
   * A loaded null becomes an empty list and so gives undefined; a loaded `[a, b]` and a loaded `a`
   * both give `a`. A plain record is copied with its own properties, and a null one gives `{}`, so
   * `showFn` then gets an empty object and not undefined.
   */
  protected readonly record = computed((): object | undefined => {
    const loaded = this.loaded();
    return loaded ? [loaded.value() ?? []].flat().at(0) : { ...this.dataSet() };
  });
  protected readonly definition = computed(() => detailDefinition(this.conf(), this.source(), this.record()));
  /**
   * The names are read inside the computed, so the map follows a directive whose name changes. If
   * two templates have the same name, the later one wins.
   */
  protected readonly fieldTemplates = computed(
    () => new Map(this.fields().map(({ veskDetailField, template }) => [veskDetailField(), template])),
  );
  protected readonly titleTemplates = computed(
    () =>
      new Map(
        this.groupTitles().map(({ veskDetailGroupTitle, template }) => [veskDetailGroupTitle(), template]),
      ),
  );

  protected readonly text = detailText;
  protected readonly valueOf = detailValue;
  /**
   * Reads the code of a state from the record, not from the field's own value: for `code:
   * 'idmacroStato'` it looks up that path. The cast is not checked at run time.
   */
  protected readonly codeOf = ({ code }: StateSource, dataSet: object) =>
    propertyGetter(code)(dataSet) as string | number | null | undefined;
}
