/*
 * Makes the server calls of a sign-up: finding the customer's record, checking the typed values
 * against it, and saving the new contact. The lookups are unwrapped to their data, which can be
 * null, while the password check and the save return the whole response. None of the calls needs a
 * signed-in user.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { PasswordPolicy } from '../models/password-policy';
import { AnagraficaTrovata, ContattoSalvato, ProfiloContatto } from '../models/profilo.models';

/**
 * The lookups below return only the inner object, which they name as Exists['data'].
 */
type Exists = VeskResponse<{ exists: boolean }>;

@Injectable({ providedIn: 'root' })
export class RegistrazioneService {
  private readonly http = inject(HttpService);

  /**
   * Comes before the two checks that follow, because they need the idAnagrafica from this answer.
   * That id is absent when no record has the code.
   */
  getAnagraficaInfoByCodiceCliente(codice: string): Observable<AnagraficaTrovata | null> {
    return veskResponseData(
      this.http.get<VeskResponse<AnagraficaTrovata>>($api`registrazione/anagrafica/get`, {
        params: { codice },
      }),
    );
  }

  alreadyExistsUserInAnagrafica(idAnagrafica: number, cfisc: string): Observable<Exists['data'] | null> {
    return veskResponseData(
      this.http.get<Exists>($api`registrazione/user/exists`, {
        params: { idAnagrafica, cfisc },
      }),
    );
  }

  existsMatchAnagrafica(
    idAnagrafica: number,
    cfisc?: string | null,
    piva?: string | null,
  ): Observable<Exists['data'] | null> {
    // Undefined and '' both become null, so a missing code has a single form: cfisc '' with piva
    // '123' gives { cfisc: null, piva: '123' }.
    return veskResponseData(
      this.http.get<Exists>($api`registrazione/anagrafica/exists`, {
        params: { idAnagrafica, cfisc: cfisc || null, piva: piva || null },
      }),
    );
  }

  existsUsername(username: string): Observable<Exists['data'] | null> {
    return veskResponseData(
      this.http.get<Exists>($api`registrazione/username/exists`, {
        params: { username },
      }),
    );
  }

  /** The answer has no `data` when the password is valid. For an empty password it contains all rules. */
  checkPasswordPolicy(password: string): Observable<VeskResponse<PasswordPolicy> | null> {
    // The password travels in the body of a POST, which keeps it out of the URL, where the
    // parameters of the lookups above go.
    return this.http.post($api`registrazione/password/policy`, { password });
  }

  createContatto(profilo: ProfiloContatto): Observable<VeskResponse<ContattoSalvato>> {
    return this.http.post($api`registrazione/contatto/save`, profilo);
  }
}
