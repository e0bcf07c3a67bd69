import type { CapacitorConfig } from '@capacitor/cli';
import workspace from './angular.json' with { type: 'json' };

const { VESK_APP_ID } = workspace.projects.app.architect.build.options.define;

const config: CapacitorConfig = {
  // Deep links use it as their scheme, too.
  appId: VESK_APP_ID.replaceAll("'", ''),
  appName: 'Zanfor',
  webDir: 'dist',
  plugins: {
    SystemBars: {
      // Dark clock and symbols, because the app has light pages also when the phone is in dark mode.
      style: 'LIGHT',
      // The pages reach under the phone's bars. Without this hint, Android moves the first one after it has loaded.
      initialViewportFitValueHint: 'cover',
    },
  },
};

export default config;
