// Runs all checks of the project: npm test
// Runs the specs of one folder or file: npm test -- vesk-front/src/lib/banche
import { mkdirSync, writeFileSync } from 'node:fs';
import { relative, sep } from 'node:path';
import { buildApp, installChromium, installPackages, run } from './tools.mjs';

installPackages();

const [path] = process.argv.slice(2);
if (path) {
  runSpecs(relative('.', path).replaceAll(sep, '/'));
  process.exit();
}

installChromium();
run('prettier', ['--check', '--log-level', 'warn', '.']);
run('eslint', ['.', '--max-warnings', '0']);
run('tsc', ['-p', 'tsconfig.node.json']);
run('ng', ['test', 'app', '--watch=false']);
buildApp('--configuration', 'optimized');
run('ng', ['build', 'host'], { NG_BUILD_OPTIMIZE_CHUNKS: 'true' });
run('playwright', ['test']);

/** Compiles only what these specs import, which takes seconds instead of half a minute. */
function runSpecs(path) {
  const specs = path.endsWith('.ts') ? path : `${path}/**/*.spec.ts`;
  const config = '.angular/tsconfig.some-specs.json';
  mkdirSync('.angular', { recursive: true });
  writeFileSync(
    config,
    JSON.stringify({ extends: '../tsconfig.spec.json', include: [`../${specs}`, '../src/test-setup.ts'] }),
  );
  run('ng', ['test', 'app', '--watch=false', `--ts-config=${config}`, `--include=${specs}`]);
}
