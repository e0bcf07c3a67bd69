import { availableParallelism } from 'node:os';
import { defineConfig, devices } from '@playwright/test';
import { findFastChromium, freePort } from './scripts/tools.mjs';

// Free ports, so that two runs on one machine never meet. The workers inherit them.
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
  // Journeys wait more than they compute. A percentage would also count processors that this process may not use.
  workers: Math.ceil(availableParallelism() * 0.75),
  reporter: [['list']],
  // A busy machine is slow, not broken.
  timeout: 300_000,
  expect: { timeout: 60_000 },
  use: {
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    baseURL: `http://localhost:${process.env.APP_PORT}`,
    locale: 'it-IT',
    timezoneId: 'Europe/Rome',
    // A text that is still fading in has no contrast yet.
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
