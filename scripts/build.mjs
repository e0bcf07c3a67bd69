// Builds the phone app: npm run build
// Builds the web page with widgets, for the folder "/clienti/" of a site: npm run page /clienti/
import { build, installPackages } from './tools.mjs';

const [project, ...options] = process.argv.slice(2);
installPackages();
build(project, ...options.flatMap((option) => (option.startsWith('/') ? ['--base-href', option] : option)));
