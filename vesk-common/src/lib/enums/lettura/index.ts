export { TipoLettura } from './tipo-lettura';
