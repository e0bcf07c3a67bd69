export { LoadModuli, LoadModuliFail, LoadModuliSuccess } from './moduli.actions';
export { ModuliStore, STORE_MODULI } from './moduli.store';
