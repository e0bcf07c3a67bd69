import { Samples } from './sample';

export const previsioni: Samples = {};
