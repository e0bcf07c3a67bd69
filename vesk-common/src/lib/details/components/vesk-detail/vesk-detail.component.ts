import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChildren, input } from '@angular/core';
import { VeskDetailFieldDirective } from '../../directives/vesk-detail-field.directive';
import { VeskDetailGroupTitleDirective } from '../../directives/vesk-detail-group-title.directive';
import { DetailConfig, DetailSourceConfig } from '../../models/detail-config';
import { detailDefinition, detailText } from '../../models/detail-definition';

/** A record as labelled values. Its look stands in the app's styles, so that templates of a screen share it. */
@Component({
  selector: 'vesk-detail',
  imports: [NgTemplateOutlet],
  templateUrl: './vesk-detail.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskDetailComponent {
  readonly conf = input<DetailConfig | null>();
  readonly source = input<DetailSourceConfig | null>();
  readonly dataSet = input(undefined, { transform: (record?: object | null): object => ({ ...record }) });

  private readonly fields = contentChildren(VeskDetailFieldDirective);
  private readonly groupTitles = contentChildren(VeskDetailGroupTitleDirective);

  protected readonly definition = computed(() =>
    detailDefinition(this.conf(), this.source(), this.dataSet()),
  );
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
}
