import { availableParallelism } from 'node:os';
import { defineConfig, devices } from '@playwright/test';
import { findFastChromium, freePort } from './scripts/tools.mjs';

// Free ports, because two runs may share a machine. The workers inherit them.
process.env.APP_PORT ??= String(await freePort());
process.env.HOST_PORT ??= String(await freePort());
process.env.STAND_IN_PORT ??= String(await freePort());
process.env.ENROLLMENT_PORT ??= String(await freePort());

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.journey.ts',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  retries: 0,
  // Not "75%", because a percentage also counts processors that this process may not use.
  workers: Math.ceil(availableParallelism() * 0.75),
  reporter: [['list']],
  // Long, because journeys take long on a busy machine.
  timeout: 600_000,
  expect: { timeout: 60_000 },
  use: {
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    baseURL: `http://localhost:${process.env.APP_PORT}`,
    locale: 'it-IT',
    timezoneId: 'Europe/Rome',
    // Without animations, because axe finds too little contrast in a text that is fading in.
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: {
      executablePath: findFastChromium(),
    },
    screenshot: 'only-on-failure',
  },
  webServer: {
    command: 'npx tsx e2e/support/servers.ts',
    url: `http://localhost:${process.env.APP_PORT}/index.html`,
    env: { TZ: 'Europe/Rome' },
  },
});
