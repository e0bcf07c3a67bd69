export * from '../session/auth-anagrafica';
