import { Validators } from '@angular/forms';

/** An address may be missing, but not malformed. */
export const mailValidator = Validators.email;
