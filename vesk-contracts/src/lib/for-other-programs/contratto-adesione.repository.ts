import { Injectable } from '@angular/core';

/** Not implemented yet: other programs can't read or change contracts. */
@Injectable({ providedIn: 'root' })
export class ContrattoAdesioneRepository {
  get(_idContrattoAdesione: unknown): never {
    throw new Error('Method not implemented.');
  }

  save(_model: unknown): never {
    throw new Error('Method not implemented.');
  }
}
