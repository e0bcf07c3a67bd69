export * from '../uploader/upload-file-extensions-filter';
