export { TipoPersona } from './tipo-persona';
