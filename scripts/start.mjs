// Serves the app, a web page with its widgets and the stand-in server, for development: npm start
import { setTimeout } from 'node:timers/promises';
import { installPackages, isTaken, startInBackground } from './tools.mjs';

for (const port of [4200, 4300, 4096, 9999]) {
  if (await isTaken(port)) {
    console.error(`Port ${port} is taken. Is "npm start" running already?`);
    process.exit(1);
  }
}

installPackages();
startInBackground('tsx', ['stand-in/main.ts']);
startInBackground('ng', ['serve', 'app', '--port', '4200']);
startInBackground('ng', ['serve', 'host', '--port', '4300']);

// A page's port is taken once its first build is done.
for (const port of [4200, 4300]) {
  while (!(await isTaken(port))) {
    await setTimeout(1000);
  }
}
console.log(`
  The app:                http://localhost:4200
  Its widgets on a page:  http://localhost:4300

  Sign in with the password Benvenuto1 as
    maria.bellincioni   a flat with light and gas
    giulia.conti        a building administrator with five customer records
    sara.greco          a newcomer without a supply
  To sign up, use the customer code 2001 with the tax code SRRNNA80A41H223L.
  The code of every SMS is 481516.
`);
