/*
 * Reads and writes contract templates over HTTP, addressing each one by its name. Failures are
 * treated in three ways: `create` and `update` turn them into texts, `delete` turns them into a
 * result, and the reading methods pass them on. The hash map and the list of headers are both
 * derived from `getList`, so each of them loads the complete templates.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of } from 'rxjs';
import {
  ContractTemplateHeader,
  ContractTemplateModel,
} from '@vesk-common/adesione/models/contract-template';
import { failWithText } from '@vesk-common/adesione/providers/fail-with-text';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { $api } from '@vesk-common-root/api';

const TEMPLATES = $api`contracts-admin/templates`;
const DUPLICATE = 'Esiste già un template valido in un periodo che interseca con lo stesso nome.';

/** The contract templates on the server. */
@Injectable({ providedIn: 'root' })
export class TemplatesRepository {
  private readonly http = inject(AuthHttpService);

  get(template: string): Observable<ContractTemplateModel> {
    return this.http.get(addressOf(template));
  }

  /** Fails with a text for the screen. */
  create(contractTemplateModel: ContractTemplateModel): Observable<unknown> {
    return this.http
      .post(TEMPLATES, contractTemplateModel)
      .pipe(failWithText('Creazione non riuscita.', `Creazione non possibile: ${DUPLICATE}`));
  }

  /** Fails with a text for the screen. */
  update(contractTemplateModel: ContractTemplateModel): Observable<unknown> {
    // The address is taken from the name inside the model, so a renamed template is sent to the
    // address of its new name.
    return this.http
      .put(addressOf(contractTemplateModel.header.template), contractTemplateModel)
      .pipe(failWithText('Salvataggio non riuscito.', `Salvataggio non possibile: ${DUPLICATE}`));
  }

  /** Never fails: `esito` tells whether the template was deleted. */
  delete(template: string): Observable<{ esito: boolean; errors: unknown }> {
    // `catchError` replaces the failure with an ordinary value, so subscribers must look at
    // `esito` instead of handling an error. `errors` then holds the body of the server's answer.
    return this.http.delete(addressOf(template)).pipe(
      map(() => ({ esito: true, errors: null })),
      catchError((failure: HttpErrorResponse) => of({ esito: false, errors: failure.error })),
    );
  }

  getList(): Observable<ContractTemplateModel[]> {
    return this.http.get(TEMPLATES);
  }

  /** The templates by their names in lower case. */
  getHashMap(): Observable<Record<string, ContractTemplateModel>> {
    // Later entries overwrite earlier ones with the same key. The copies are shallow: nested
    // objects are shared with the list.
    return this.getList().pipe(
      map((list) =>
        Object.fromEntries(list.map((template) => [template.header.template.toLowerCase(), { ...template }])),
      ),
    );
  }

  getHeadersList(): Observable<ContractTemplateHeader[]> {
    return this.getList().pipe(map((list) => list.map(({ header }) => header)));
  }
}

/**
 * Names may contain reserved characters: `luce/gas` becomes `luce%2Fgas`.
 */
function addressOf(template: string): string {
  return $api`contracts-admin/templates/${template}`;
}
