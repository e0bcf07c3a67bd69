/*
 * Runs the real `DocumentDownloader` on a mocked `DownloadFileService` and checks what it hands
 * over: the token address, the body that asks for the token and the function that turns the token
 * into the file's address. Nothing is fetched, because the mock answers `delivered` at once.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, firstValueFrom, of } from 'rxjs';
import { DownloadEnd, DownloadFileBaseService } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { DocumentDownloader } from './document-downloader.service';

type Download = DownloadFileBaseService['downloadFile'];

describe('DocumentDownloader', () => {
  const downloadFile = vi.fn<Download>();
  let downloader: DocumentDownloader;

  beforeEach(() => {
    // The reset also drops the calls of the case before, so `lastCall` belongs to the current one.
    downloadFile.mockReset().mockReturnValue(of('delivered'));
    TestBed.configureTestingModule({
      providers: [{ provide: DownloadFileService, useValue: { downloadFile } }],
    });
    downloader = TestBed.inject(DocumentDownloader);
  });

  // The calls are wrapped in functions because the table is built before `beforeEach` sets
  // `downloader`.
  it.each<[string, () => Observable<DownloadEnd>, string, string, string]>([
    [
      'a print of a new request',
      () => downloader.downloadXmlDocument(107),
      'ticket-attachment-download',
      '{"attachmentType":"StampeXml"}',
      'v2/tickets/attachments/107?token=a%2Fb',
    ],
    [
      'a print of a stored request',
      () => downloader.downloadXmlDocument(107, 7003),
      'ticket-attachment-download',
      '{"attachmentType":"StampeXml","idReclamo":7003}',
      'v2/tickets/attachments/107?token=a%2Fb',
    ],
    [
      'a stored file',
      () => downloader.downloadAttachment(108),
      'ticket-attachment-download',
      '{"attachmentType":"StandardFile"}',
      'v2/tickets/attachments/108?token=a%2Fb',
    ],
    [
      'a document of the customer',
      () => downloader.downloadUploadedFile(471, 91, true),
      'ticket-uploaded-document-download',
      '{}',
      'v2/tickets/471/documents/91?isCreation=true&token=a%2Fb',
    ],
  ])('opens %s', async (_, open, operationType, operationData, address) => {
    expect(await firstValueFrom(open())).toBe('delivered');
    const [tokenUrl, body, fileUrl] = downloadFile.mock.lastCall!;
    expect(tokenUrl).toMatch(/api\/authorization\/auth-operation-token$/);
    // `operationData` is compared as text. `JSON.stringify` drops an undefined `idReclamo`, so the
    // first row has no such key.
    expect(body).toEqual({ operationType, operationData });
    // The slash in `a/b` must arrive as `%2F`, or it would split the address.
    expect(fileUrl!({ access_token: 'a/b' }).endsWith(`api/${address}`)).toBe(true);
  });
});
