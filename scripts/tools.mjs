import { spawn, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { delimiter, join } from 'node:path';
import { createRequire } from 'node:module';

/** Installs the packages of the lock file if any is missing or has another version. */
export function installPackages() {
  const required = packagesOf('package-lock.json');
  const installed = packagesOf('node_modules/.package-lock.json');
  const isComplete = Object.entries(required).every(
    ([path, { version, optional }]) => optional || installed[path]?.version === version,
  );
  if (!isComplete) {
    console.log('Installing packages…');
    // Without warnings, because Node 20 is too old for packages that only "npm run phone" uses.
    runNpm('ci', '--no-audit', '--no-fund', '--loglevel=error');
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

/** Runs a package's command and waits for it. If it fails, this process ends, too. */
export function run(command, args, env = {}) {
  console.log(`\n> ${command} ${args.join(' ')}`);
  runScript(scriptOf(command), args, env);
}

/** Runs the command of a package that only few developers need, so that the others don't install it. */
export function runFetched(packageWithVersion, args) {
  runNpm('exec', '--yes', '--', packageWithVersion, ...args);
}

/** Runs npm by the path that it gives to its own scripts. */
function runNpm(...args) {
  runScript(process.env.npm_execpath, args);
}

function runScript(script, args, env = {}) {
  const { status } = spawnSync(process.execPath, [script, ...args], {
    stdio: 'inherit',
    env: { ...process.env, ...env },
  });
  if (status !== 0) {
    process.exit(status ?? 1);
  }
}

/** Finds the script of a package's command, because Node can't start the command itself on Windows. */
function scriptOf(command) {
  const [folder, { bin }] = Object.entries(packagesOf('package-lock.json')).find(
    ([, { bin }]) => bin?.[command],
  );
  return join(folder, bin[command]);
}

/** Builds `app` into `dist`, or `host` into `dist-host`. The variable merges the many small scripts of their start. */
export function build(project, ...options) {
  run('ng', ['build', project, ...options], { NG_BUILD_OPTIMIZE_CHUNKS: 'true' });
}

/** Starts a package's command without waiting for it. When it or this process ends, the other ends, too. */
export function startInBackground(command, args) {
  const child = spawn(process.execPath, [scriptOf(command), ...args], { stdio: 'inherit' });
  child.on('exit', (status) => process.exit(status ?? 1));
  process.on('exit', () => child.kill());
  ['SIGINT', 'SIGTERM', 'SIGHUP'].forEach((signal) => process.once(signal, () => process.exit()));
}

/** Finds the browser that CHROMIUM names, one on the PATH, or the one that Playwright has installed. */
export function findChromium() {
  return [
    process.env.CHROMIUM,
    findOnPath('chromium', 'chromium-browser', 'google-chrome'),
    playwrightChromium(),
  ].find((path) => path && isExecutable(path));
}

/** Installs a browser for the journeys if there is none. */
export function installChromium() {
  if (findChromium()) {
    return;
  }
  console.log('Installing Chromium…');
  const isRoot = process.getuid?.() === 0;
  if (isRoot) {
    // Debian's packages, because the journeys take half the time with its headless shell.
    spawnSync('apt-get update -qq && apt-get install -y -qq chromium chromium-headless-shell', {
      shell: true,
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  }
  if (!findChromium()) {
    const options = isRoot ? ['--with-deps'] : [];
    spawnSync(process.execPath, [scriptOf('playwright'), 'install', 'chromium', ...options], {
      stdio: 'inherit',
    });
  }
  if (!findChromium()) {
    console.error('The journeys need a Chromium: install one, or name it in CHROMIUM.');
    process.exit(1);
  }
}

/** Prefers the headless shell, which needs half the processor time. It has no back/forward cache. */
export function findFastChromium() {
  return (!process.env.CHROMIUM && findOnPath('chromium-headless-shell')) || findChromium();
}

function findOnPath(...names) {
  return names
    .flatMap((name) => process.env.PATH.split(delimiter).map((folder) => join(folder, name)))
    .find(isExecutable);
}

function playwrightChromium() {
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

/** True if a program listens on this port. */
export function isTaken(port) {
  return new Promise((resolve) => {
    const socket = connect(port, 'localhost', () => {
      socket.destroy();
      resolve(true);
    });
    socket.once('error', () => resolve(false));
  });
}
