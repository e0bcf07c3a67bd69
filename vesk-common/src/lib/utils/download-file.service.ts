export * from '../downloads/download-file.service';
