import { Samples } from './sample';

export const datiCatastali: Samples = {};
