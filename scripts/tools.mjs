import { spawn, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { delimiter, join } from 'node:path';
import { createRequire } from 'node:module';

/** Installs the packages of the lock file when they are missing or older than it. */
export function installPackages() {
  const wanted = packagesOf('package-lock.json');
  const present = packagesOf('node_modules/.package-lock.json');
  const complete = Object.entries(wanted).every(
    ([path, { version, optional }]) => optional || present[path]?.version === version,
  );
  if (!complete) {
    console.log('Installing packages…');
    run('npm', ['ci', '--no-audit', '--no-fund']);
  }
}

function packagesOf(file) {
  if (!existsSync(file)) {
    return {};
  }
  const { packages } = JSON.parse(readFileSync(file, 'utf8'));
  delete packages[''];
  return packages;
}

/** Runs a command to its end; a failure ends this process too. */
export function run(command, args, env = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: { ...process.env, ...env } });
  if (status !== 0) {
    process.exit(status ?? 1);
  }
}

/** Builds the app into `dist`, the many scripts of its start merged into one. */
export function buildApp(...options) {
  run('npx', ['ng', 'build', 'app', ...options], { NG_BUILD_OPTIMIZE_CHUNKS: 'true' });
}

/** Starts a package's command that goes on beside this process and ends with it. */
export function startBeside(command, args) {
  const child = spawn(join('node_modules', '.bin', command), args, { stdio: 'inherit' });
  child.on('exit', (status) => process.exit(status ?? 1));
  process.on('exit', () => child.kill());
  ['SIGINT', 'SIGTERM', 'SIGHUP'].forEach((signal) => process.once(signal, () => process.exit()));
}

/** The browser of the journeys: named in CHROMIUM, on the PATH, or Playwright's own. */
export function findChromium() {
  return [
    process.env.CHROMIUM,
    findOnPath('chromium', 'chromium-browser', 'google-chrome'),
    playwrightsOwn(),
  ].find((path) => path && isExecutable(path));
}

/** One without windows needs half the processor. It keeps no page that was left. */
export function findFastChromium() {
  return (!process.env.CHROMIUM && findOnPath('chromium-headless-shell')) || findChromium();
}

function findOnPath(...names) {
  return names
    .flatMap((name) => process.env.PATH.split(delimiter).map((folder) => join(folder, name)))
    .find(isExecutable);
}

function playwrightsOwn() {
  try {
    return createRequire(import.meta.url)('@playwright/test').chromium.executablePath();
  } catch {
    return undefined;
  }
}

function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

export function freePort() {
  return new Promise((resolve) => {
    const server = createServer().listen(0, 'localhost', () => {
      const { port } = server.address();
      server.close(() => resolve(port));
    });
  });
}
