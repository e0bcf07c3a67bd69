// Builds the phone app: npm run build
// Builds the web page with widgets: npm run page
import { build, installPackages } from './tools.mjs';

installPackages();
build(...process.argv.slice(2));
