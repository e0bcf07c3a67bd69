import { FileDownloadFailedErrorModalComponent } from './components/file-download-failed.component';

export const declarations = [FileDownloadFailedErrorModalComponent];
export const exportable = declarations;
export const entryComponents = declarations;
