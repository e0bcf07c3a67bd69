/*
 * Shows each document as a card with its name, date, category and a download button. The documents
 * are split into parts, and the cards of a part exist only while its place reports that it is
 * near, which keeps long lists light. The button merely emits the document; the download itself is
 * left to the parent.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCard } from '@angular/material/card';
import { ListPartDirective, splitRows } from '@vesk-common/list-part/list-part.directive';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { DownloadCenterFile } from '../../models/download-center-file';
import { CategoryPipe } from '../../pipes/category.pipe';

/** Documents as a list of cards. */
@Component({
  selector: 'zel-elenco-downloads-list, [zel-elenco-downloads-list]',
  imports: [FormatDatePipe, ListPartDirective, MatButton, MatCard],
  providers: [CategoryPipe],
  template: `
    @for (part of parts(); track $index) {
      <div #place="zelListPart" [zelListPart]="part.length" [rowHeight]="11">
        @if (place.isNear()) {
          @for (file of part; track $index) {
            @let name = file.description || file.fileNameWithoutExtension;
            <mat-card>
              <h2>{{ name }}</h2>
              <p>
                <span>{{ file.fileDateTime | formatDate }}</span>
                <span class="category">{{ categoryName.transform(file.idCategory) }}</span>
              </p>
              <button
                matButton="tonal"
                type="button"
                [attr.aria-label]="'Scarica file: ' + name"
                (click)="fileDownload.emit(file)"
              >
                Scarica file
              </button>
            </mat-card>
          }
        }
      </div>
    }
  `,
  styleUrl: './elenco-downloads-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElencoDownloadsListComponent {
  readonly files = input<readonly DownloadCenterFile[] | null>();
  readonly fileDownload = output<DownloadCenterFile>();

  /**
   * An absent or null list counts as empty, so no part is rendered.
   */
  protected readonly parts = computed(() => splitRows(this.files() ?? []));
  /**
   * The template calls `transform` on this one instance. Used with the pipe syntax, each card
   * would create its own instance, and each of those would load the names again.
   */
  protected readonly categoryName = inject(CategoryPipe);
}
