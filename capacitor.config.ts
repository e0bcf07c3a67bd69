import type { CapacitorConfig } from '@capacitor/cli';
import workspace from './angular.json' with { type: 'json' };

const { VESK_APP_ID } = workspace.projects.app.architect.build.options.define;

const config: CapacitorConfig = {
  // Deep links use it as their scheme, too.
  appId: VESK_APP_ID.replaceAll("'", ''),
  appName: 'Zanfor',
  webDir: 'dist',
};

export default config;
