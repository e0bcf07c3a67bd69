// Builds the app and copies it into the phone's project, which the first call adds: npm run phone android, or ios
import { existsSync, rmSync } from 'node:fs';
import { build, installPackages, run, runFetched } from './tools.mjs';

const [platform] = process.argv.slice(2);
if (!['android', 'ios'].includes(platform)) {
  console.error('Name the phone: "npm run phone android" or "npm run phone ios".');
  process.exit(1);
}
if (parseInt(process.versions.node) < 22) {
  console.error(`Capacitor needs Node 22 or newer, and this is ${process.version}.`);
  process.exit(1);
}

installPackages();
build('app');
if (!existsSync(platform)) {
  addProject();
}
run('cap', ['sync', platform]);

function addProject() {
  // Deletes the project after a failure, because later calls don't add missing settings.
  process.on('exit', (status) => status && rmSync(platform, { recursive: true, force: true }));
  // Keeps this process alive after Ctrl+C, so that it can delete the project.
  process.on('SIGINT', () => {});
  run('cap', ['add', platform]);
  runFetched('@capacitor/assets@4.0.0', [
    'generate',
    `--${platform}`,
    '--assetPath=scripts/phone',
    '--iconBackgroundColor=#0b3c40',
    '--splashBackgroundColor=#d4e7e3',
    '--splashBackgroundColorDark=#d4e7e3',
    '--logoSplashScale=0.4',
  ]);
  runFetched('@trapezedev/configure@7.1.10', ['run', 'scripts/phone/settings.yaml', '-y', `--${platform}`]);
}
