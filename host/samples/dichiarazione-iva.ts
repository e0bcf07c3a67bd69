import { Samples } from './sample';

export const dichiarazioneIva: Samples = {};
