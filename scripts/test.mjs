// Runs all checks of the project: npm test
// Runs the specs of some folders or files: npm test -- vesk-front/src/lib/banche qor/src/forms
import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { relative, sep } from 'node:path';
import { build, installChromium, installPackages, run } from './tools.mjs';

installPackages();

const paths = process.argv.slice(2);
const missing = paths.find((path) => !existsSync(path));
if (missing) {
  console.error(`"${missing}" doesn't exist.`);
  process.exit(1);
}
if (paths.length) {
  runSpecs(paths.map((path) => relative('.', path).replaceAll(sep, '/')));
  process.exit();
}

installChromium();
run('prettier', ['--check', '--log-level', 'warn', '.']);
run('eslint', ['.', '--max-warnings', '0']);
run('tsc', ['-p', 'tsconfig.node.json']);
run('ng', ['test', 'app', '--watch=false']);
build('app', '--configuration', 'optimized');
build('host');
run('playwright', ['test']);

/** Compiles only what these specs import, which takes seconds instead of half a minute. */
function runSpecs(paths) {
  const specs = paths.map((path) => (path.endsWith('.ts') ? path : `${path}/**/*.spec.ts`));
  const config = '.angular/tsconfig.some-specs.json';
  mkdirSync('.angular', { recursive: true });
  writeFileSync(
    config,
    JSON.stringify({
      extends: '../tsconfig.spec.json',
      include: [...specs, 'src/test-setup.ts'].map((path) => `../${path}`),
    }),
  );
  run('ng', [
    'test',
    'app',
    '--watch=false',
    `--ts-config=${config}`,
    ...specs.map((path) => `--include=${path}`),
  ]);
}
