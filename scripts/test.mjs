// Every check of the project: npm test
import { buildApp, findChromium, installPackages, run } from './tools.mjs';

installPackages();
const chromium = findChromium();
if (!chromium) {
  console.error(
    'The journeys need a Chromium: install one (on Debian "apt install chromium"), or name it in CHROMIUM.',
  );
  process.exit(1);
}

run('npx', ['prettier', '--check', '--log-level', 'warn', '.']);
run('npx', ['eslint', '.', '--max-warnings', '0']);
run('npx', ['tsc', '-p', 'tsconfig.node.json']);
run('npx', ['ng', 'test', 'app', '--watch=false']);
buildApp('--configuration', 'optimized');
run('npx', ['ng', 'build', 'host'], { NG_BUILD_OPTIMIZE_CHUNKS: 'true' });
run('npx', ['playwright', 'test'], { CHROMIUM: chromium });
