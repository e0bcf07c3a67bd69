import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { LookupBase } from '@vesk-common/lookup';
import { countLimitText } from '../utils/count-limit-text';
import { TipoSedeError } from '../validators/sedi-validator';

/** What the form says of too few or too many sites. */
@Injectable({ providedIn: 'root' })
export class TicketSediErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);

  /** Without its name in `tipiSede`, a type is left out of the text. */
  setErrorMessages(tipiSede: readonly LookupBase[]): void {
    const names = new Map(tipiSede.map(({ id, description }) => [Number(id), description]));
    for (const side of ['min', 'max'] as const) {
      const write = (count: number) => countLimitText(side, count, 'un indirizzo', 'indirizzi');
      this.messages.setMessageFactory(`${side}Sedi`, write);
      this.messages.setMessageFactory(`${side}TipoSede`, ({ value, idTipoSede }: TipoSedeError) =>
        [write(value), names.get(idTipoSede)].filter(Boolean).join(' '),
      );
    }
  }
}
