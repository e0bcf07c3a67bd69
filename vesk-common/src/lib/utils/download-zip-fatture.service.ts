export * from '../downloads/download-zip-fatture.service';
