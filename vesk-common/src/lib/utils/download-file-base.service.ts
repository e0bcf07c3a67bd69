export * from '../downloads/download-file-base.service';
