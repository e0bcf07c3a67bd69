// Builds the phone app: npm run build
import { buildApp } from './tools.mjs';

buildApp(...process.argv.slice(2));
