export * from '../session/fingerprint';
