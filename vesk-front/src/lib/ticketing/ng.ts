import { ReclamiService } from './services/reclami.service';

export const widgets = [];

export const providers = [ReclamiService];
