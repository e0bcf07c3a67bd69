/*
 * Bundles the library for embedding pages: one import opens the widgets and a broad set of Angular
 * Material modules to the templates of the importing module. `Widgets` is both imported and
 * exported, because Angular lets an NgModule export a standalone class only if it imports it too;
 * the Material modules can be passed on by the export alone. `VeskCommonModule` registers no
 * slices or effects itself. These come from `VeskCommonModuleRoot`, re-exported here so that both
 * are reachable by one path, and a page whose widgets read the store needs that one at its root.
 */
import { NgModule } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatCardModule } from '@angular/material/card';
import { MatCheckboxModule } from '@angular/material/checkbox';
import { MatChipsModule } from '@angular/material/chips';
import { MatOptionModule } from '@angular/material/core';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatDialogModule } from '@angular/material/dialog';
import { MatDividerModule } from '@angular/material/divider';
import { MatExpansionModule } from '@angular/material/expansion';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatGridListModule } from '@angular/material/grid-list';
import { MatIconModule } from '@angular/material/icon';
import { MatInputModule } from '@angular/material/input';
import { MatListModule } from '@angular/material/list';
import { MatMenuModule } from '@angular/material/menu';
import { MatPaginatorModule } from '@angular/material/paginator';
import { MatProgressBarModule } from '@angular/material/progress-bar';
import { MatProgressSpinnerModule } from '@angular/material/progress-spinner';
import { MatRadioModule } from '@angular/material/radio';
import { MatSelectModule } from '@angular/material/select';
import { MatSliderModule } from '@angular/material/slider';
import { MatSnackBarModule } from '@angular/material/snack-bar';
import { MatTableModule } from '@angular/material/table';
import { MatToolbarModule } from '@angular/material/toolbar';
import { MatTooltipModule } from '@angular/material/tooltip';
import { ITALIAN_DATES } from '@qor/dates/italian-dates';
import { VeskDetailBoolEditableItemComponent } from './details/components/vesk-detail/vesk-detail-bool-editable-item.component';
import { VeskDetailEditableItemComponent } from './details/components/vesk-detail/vesk-detail-editable-item.component';
import { VeskDetailComponent } from './details/components/vesk-detail/vesk-detail.component';
import { VeskDetailFieldDirective } from './details/directives/vesk-detail-field.directive';
import { VeskDetailGroupTitleDirective } from './details/directives/vesk-detail-group-title.directive';
import { ErrorFeedbackDialogComponent } from './feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import { ErrorFeebackIconComponent } from './feedback/components/error-feedback-icon/error-feedback-icon.component';
import { InfoFeedbackIconComponent } from './feedback/components/info-feedback-icon/info-feedback-icon.component';
import { SuccessFeedbackDialogComponent } from './feedback/components/success-feedback-dialog/success-feedback-dialog.component';
import { SuccessFeebackIconComponent } from './feedback/components/success-feedback-icon/success-feedback-icon.component';
import { FileDownloadFailedErrorModalComponent } from './file-download-failed/components/file-download-failed.component';
import {
  AppendFormControlsDirective,
  DebouncePipe,
  DeletionConfirmDialogComponent,
  DictionaryPipe,
  DynamicFormFieldComponent,
  FilterPipe,
  GlobalLoaderComponent,
  KeysPipe,
  OrderByPipe,
  PipeFunction,
  PipeFunction2,
  QOR_COMPONENTS_DECLARATIONS,
  QOR_DIRECTIVES_DECLARATIONS,
  QOR_FORMS_DECLARATIONS,
  QOR_FORMS_RENDERERS,
  StickersBitmasksComponent,
  VeskDaloRowDetailDirective,
} from './for-other-programs';
import { ZelmLinkedItemDef, ZelmLinkedItemsComponent } from './linked-items/linked-items.component';
import { BaseLoaderComponent } from './loading/components/base-loader/base-loader.component';
import { IsLoadingDirective } from './loading/directives/is-loading.directive';
import { FormatDatePipe } from './pipes/format-date.pipe';
import { VeskTimeAgoPipe } from './pipes/vesk-time-ago.pipe';
import { VeskSearchDirective } from './search/search.directive';
import { DaloTableFulltextFilterComponent } from './table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloRowDetailComponent } from './table/components/vesk-dalo-rowdetail/vesk-dalo-rowdetail.component';
import {
  VeskDaloTableAction,
  VeskDaloTableComponent,
} from './table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from './table/directives/vesk-table-column.directive';
import { ReclamoDynamicConfigurationComponent } from './ticketing/components/reclamo-dynamic-configuration/reclamo-dynamic-configuration.component';
import { VyxContainerDirective } from './vyx-grid/directives/vyx-container.directive';

export { VeskCommonModuleRoot } from './vesk-common-root.module';

/**
 * Passed on to the importing page, and of no effect inside the widgets: a standalone component
 * sees only its own `imports`, so adding a module here doesn't make its tags known in a widget's
 * template. Taking one out breaks page templates that use its elements without importing it
 * themselves. Overlaps are harmless, since Angular counts a module once: `MatOptionModule` also
 * comes with `MatSelectModule`. The order has no meaning. `MatDatepickerModule` brings no date
 * adapter, so a page with a datepicker needs one from a provider.
 */
const MaterialModules = [
  MatButtonModule,
  MatCardModule,
  MatExpansionModule,
  MatFormFieldModule,
  MatIconModule,
  MatInputModule,
  MatSnackBarModule,
  MatDatepickerModule,
  MatCheckboxModule,
  MatPaginatorModule,
  MatTableModule,
  MatChipsModule,
  MatDialogModule,
  MatDividerModule,
  MatGridListModule,
  MatListModule,
  MatMenuModule,
  MatOptionModule,
  MatProgressBarModule,
  MatRadioModule,
  MatSelectModule,
  MatSliderModule,
  MatProgressSpinnerModule,
  MatToolbarModule,
  MatTooltipModule,
];

/**
 * One list for `imports` and `exports`, so that a new widget is added in one place and the two
 * can't drift apart. An entry has to be something that `imports` accepts: a standalone class, an
 * NgModule or an array of these. A class declared by another NgModule is rejected. Angular
 * flattens nested arrays, which is why this list can stand inside the decorator's arrays without
 * being spread. An added component or directive starts to match its selector in the templates of
 * the importing modules, so a broad selector can change pages that didn't ask for it.
 */
const Widgets = [
  QOR_COMPONENTS_DECLARATIONS,
  QOR_DIRECTIVES_DECLARATIONS,
  QOR_FORMS_DECLARATIONS,
  QOR_FORMS_RENDERERS,
  AppendFormControlsDirective,
  BaseLoaderComponent,
  DaloTableFulltextFilterComponent,
  DebouncePipe,
  DeletionConfirmDialogComponent,
  DictionaryPipe,
  DynamicFormFieldComponent,
  ErrorFeebackIconComponent,
  ErrorFeedbackDialogComponent,
  FileDownloadFailedErrorModalComponent,
  FilterPipe,
  FormatDatePipe,
  GlobalLoaderComponent,
  InfoFeedbackIconComponent,
  IsLoadingDirective,
  KeysPipe,
  OrderByPipe,
  PipeFunction,
  PipeFunction2,
  ReclamoDynamicConfigurationComponent,
  StickersBitmasksComponent,
  SuccessFeebackIconComponent,
  SuccessFeedbackDialogComponent,
  VeskDaloRowDetailComponent,
  VeskDaloRowDetailDirective,
  VeskDaloTableAction,
  VeskDaloTableComponent,
  VeskDetailBoolEditableItemComponent,
  VeskDetailComponent,
  VeskDetailEditableItemComponent,
  VeskDetailFieldDirective,
  VeskDetailGroupTitleDirective,
  VeskSearchDirective,
  VeskTableColumnDirective,
  VeskTimeAgoPipe,
  VyxContainerDirective,
  ZelmLinkedItemDef,
  ZelmLinkedItemsComponent,
];

/**
 * The library's widgets, directives and pipes in one import, for pages that embed them. The app never imports this
 * module: its screens import what they draw, and its start stays small.
 */
@NgModule({ imports: [Widgets], exports: [MaterialModules, Widgets], providers: [ITALIAN_DATES] })
export class VeskCommonModule {}
