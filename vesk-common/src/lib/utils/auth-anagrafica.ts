export * from '../auth/auth-anagrafica';
