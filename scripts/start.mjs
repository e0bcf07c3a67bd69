// The app with its stand-in server, for development: npm start
import { installPackages, startBeside } from './tools.mjs';

installPackages();
console.log(`
  The app:                http://localhost:4200
  Its widgets on a page:  http://localhost:4300

  Sign in with the password Benvenuto1 as
    maria.bellincioni   a flat with light and gas
    giulia.conti        a building administrator with five customer records
    sara.greco          a newcomer without a supply
`);
startBeside('tsx', ['stand-in/main.ts']);
startBeside('ng', ['serve', 'app', '--port', '4200']);
startBeside('ng', ['serve', 'host', '--port', '4300']);
