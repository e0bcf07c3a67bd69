import { startStandIn } from './server.ts';

await startStandIn(Number(process.env.STAND_IN_PORT ?? 4096), Number(process.env.ENROLLMENT_PORT ?? 9999));
console.log('The stand-in server is ready.');
