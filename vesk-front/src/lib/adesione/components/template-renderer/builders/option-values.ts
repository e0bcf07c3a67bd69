/*
 * Supplies the choices of radio and select fields. Fixed choices come straight from the field's
 * settings. Remote ones are a stream: their parameters are read from the enrollment, and a change
 * of them replaces the list, dropping a request that is still waiting for the old ones.
 */
import { Injector } from '@angular/core';
import { Store } from '@ngrx/store';
import { map, of, switchMap, timer } from 'rxjs';
import { OptionSource } from '@qor/forms/form-control';
import { PartialListItemProvider } from '@qor/select/partial-list-item-provider';
import { FieldTemplateSettings, TemplateOption } from '@vesk-common/adesione/models/contract-template';
import { HttpService } from '@vesk-common/http/http.service';
import { loadChoices } from '@vesk-common/http/retry-until-loaded';
import { Projection, RemoteOptions } from '@vesk-contracts/models/field-settings';
import { AdesioneState } from '../../../stores/adesione-store/adesione.models';
import { currentAdesione } from '../../../validators/contract-values';
import { ContractField } from './control-options';
import { followValues } from './follow-contract';

type Params = Record<string, unknown>;

/** How long the values that a list depends on must stay unchanged before it is asked for, in milliseconds. */
const LIST_PAUSE = 250;

/** The choices of a field. */
export function buildValuesFieldControl(
  { type, options }: ContractField,
  settings: FieldTemplateSettings,
  injector: Injector,
): OptionSource {
  if (!options) {
    throw new Error(`A field of the type ${type} has no choices.`);
  }
  if (options.remoteApi === undefined) {
    const { values } = options;
    return typeof values === 'function' ? values(settings) : values;
  }
  const { remoteSearch } = options;
  const ask = askFor(options, settings, injector);
  // `index` is 0 for the first parameters, so a list without search is first asked for without the
  // pause. After later changes it waits 250 ms, and another change in that time starts the wait
  // again.
  return followValues(injector.get(Store), projectionsOf(options)).pipe(
    switchMap((params, index) => {
      // The list stays empty, without a request, until no parameter is missing.
      if (options.preventApiCallOnNullParams && Object.values(params).some(isMissing)) {
        return of([]);
      }
      if (remoteSearch) {
        // Asks only for the rows of given values or of a typed text. An empty text gives no rows
        // and sends nothing.
        const provider = new PartialListItemProvider(
          (values) => loadChoices(ask({ ...params, ...remoteSearch.byValues(values) })),
          (typed) => (typed ? ask({ ...params, ...remoteSearch.bySearch(typed) }) : of([])),
        );
        return of(provider);
      }
      // `loadChoices` marks the old list as outdated at once, and the pause comes after that.
      return loadChoices(timer(index && LIST_PAUSE).pipe(switchMap(() => ask(params))));
    }),
  );
}

function askFor(
  { remoteApi, values }: RemoteOptions<AdesioneState>,
  settings: FieldTemplateSettings,
  injector: Injector,
) {
  const http = injector.get(HttpService);
  // Read once for each field, not for each request: later answers are converted with this same
  // state.
  const state = currentAdesione(injector.get(Store));
  return (params: Params) =>
    http
      .get<never[]>(addressWith(remoteApi, params), {
        params: params as Record<string, string>,
      })
      .pipe(map((rows): readonly TemplateOption[] => values?.(rows, settings, state) ?? rows));
}

/**
 * A fixed value becomes a function that returns it, because `followValues` calls every entry with
 * the state.
 */
const projectionsOf = ({ params = {} }: RemoteOptions<AdesioneState>) =>
  Object.fromEntries(
    Object.entries(params).map(([name, value]) => [
      name,
      typeof value === 'function' ? (value as Projection<AdesioneState>) : () => value,
    ]),
  );

/**
 * Fills the placeholders: `/cities/{id}` with the `id` 5 becomes `/cities/5`. A missing value
 * would appear as the text "null" or "undefined".
 */
const addressWith = (address: string, params: Params) =>
  address.replace(/{(\w+)}/g, (_, name) => encodeURIComponent(String(params[name])));

/**
 * 0, false and an empty text count as present, so they don't hold back a request.
 */
const isMissing = (value: unknown) => value === null || value === undefined;
