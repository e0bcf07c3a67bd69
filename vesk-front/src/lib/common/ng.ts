import { ContentComponent } from './components/content/content.component';
import { ExcelDialogComponent } from './components/excel-dialog/excel-dialog.component';
import { UtilityIconComponent } from './components/utility-icon/utility-icon.component';

/** What pages that embed widgets get from here. */
export const widgets = [ContentComponent, UtilityIconComponent];

export const entryComponents = [ExcelDialogComponent];
