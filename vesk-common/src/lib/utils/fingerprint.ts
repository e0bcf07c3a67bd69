export * from '../auth/fingerprint';
