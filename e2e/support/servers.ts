import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { extname } from 'node:path';
import { startStandIn } from '../../stand-in/server.ts';

const TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
};

/** Serves a build as a web view does: its files, and the start page at every other address. */
const serve = (folder: string) =>
  createServer(async (request, response) => {
    const path = new URL(request.url ?? '/', 'http://localhost').pathname;
    if (path === '/favicon.ico') {
      // Browsers ask for it when they open a file that names no icon.
      response.writeHead(204).end();
      return;
    }
    const name = extname(path) ? path.slice(1) : 'index.html';
    try {
      const content = await readFile(new URL(`../../${folder}/${name}`, import.meta.url));
      response
        .writeHead(200, {
          'Content-Type': TYPES[extname(name)] ?? 'application/octet-stream',
          // Scripts get another name with each change.
          'Cache-Control': extname(name) === '.js' ? 'max-age=3600, immutable' : 'no-cache',
        })
        .end(content);
    } catch {
      response.writeHead(404).end();
    }
  });

await startStandIn(Number(process.env.STAND_IN_PORT), Number(process.env.ENROLLMENT_PORT));
serve('dist-host').listen(Number(process.env.HOST_PORT), 'localhost');
serve('dist').listen(Number(process.env.APP_PORT), 'localhost');
