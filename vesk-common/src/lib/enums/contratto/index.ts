export { MacroStato } from './macro-stato';
