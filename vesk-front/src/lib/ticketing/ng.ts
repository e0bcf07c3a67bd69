import { ReclamoFormComponent } from './components/reclamo-form/reclamo-form.component';
import { ReclamiService } from './services/reclami.service';

export const widgets = [];

export const entryComponents = [ReclamoFormComponent];

export const providers = [ReclamiService];
