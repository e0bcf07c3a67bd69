import { Injectable } from '@angular/core';

/** Contracts can't be looked up or changed apart from the enrollment yet. */
@Injectable({ providedIn: 'root' })
export class ContrattoAdesioneRepository {
  get(_idContrattoAdesione: unknown): never {
    throw new Error('Method not implemented.');
  }

  save(_model: unknown): never {
    throw new Error('Method not implemented.');
  }
}
