/**
 * Lets `server` answer the uploads of a spec. Uploads use `XMLHttpRequest`; the server is a `fetch`, which is easier to
 * write. Ends with `vi.unstubAllGlobals()`. With `isSent`, an upload reports that the whole file was sent before `server`
 * answers.
 */
export function answerUploads(server: typeof fetch, isSent = false): void {
  vi.stubGlobal(
    'XMLHttpRequest',
    class implements Partial<XMLHttpRequest> {
      readonly upload = {} as XMLHttpRequestUpload;
      status = 0;
      responseText = '';
      onloadend!: () => void;
      private url = '';
      private readonly headers: Record<string, string> = {};
      private readonly request = new AbortController();

      open(_method: string, url: string): void {
        this.url = url;
      }

      setRequestHeader(name: string, value: string): void {
        this.headers[name] = value;
      }

      getAllResponseHeaders(): string {
        return '';
      }

      abort(): void {
        this.request.abort();
      }

      async send(body: FormData): Promise<void> {
        try {
          const { headers, request } = this;
          if (isSent) {
            this.upload.onload?.call(this as unknown as XMLHttpRequest, new ProgressEvent('load'));
          }
          const answer = await server(this.url, { method: 'POST', body, headers, signal: request.signal });
          [this.status, this.responseText] = [answer.status, await answer.text()];
        } catch {
          // Without an answer the status is 0.
        }
        this.onloadend();
      }
    },
  );
}
