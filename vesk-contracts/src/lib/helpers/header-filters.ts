/*
 * Narrows a table keyed by entity and field to the entries whose filters match a contract's
 * header. Entities are tested first, then the fields of those that pass, both by the same matcher,
 * which can also be called for a single filter. A missing or empty header switches the filtering
 * off.
 */
import { ContractTemplateHeader } from '@vesk-common/adesione/models/contract-template';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { ENTITY_FILTERS, FIELD_FILTERS, HeaderFilter } from '../data/header-filters';

type Header = Partial<ContractTemplateHeader>;

/** Leaves what a template with this header may use. */
export function applyContractHeaderFilters<T>(
  object: Record<string, Record<string, T>>,
  header: Header | null | undefined,
  moduli: ModuliKeys | null,
): Record<string, Record<string, T>> {
  if (!header || !Object.keys(header).length) {
    return object;
  }
  // An entity or field without an entry in the filter tables gets the empty filter, which passes.
  const passes = (filter: HeaderFilter = {}) => matchesFilters(filter, header, moduli);
  const entities = Object.entries(object)
    .filter(([entity]) => passes(ENTITY_FILTERS[entity]))
    .map(([entity, fields]) => {
      const left = Object.entries(fields).filter(([field]) => passes(FIELD_FILTERS[entity]?.[field]));
      return [entity, Object.fromEntries(left)] as const;
    });
  return Object.fromEntries(entities.filter(([, fields]) => Object.keys(fields).length));
}

/**
 * One common code satisfies `operazione` or `utility`, but `moduli` needs every code. An empty
 * `utility` list is ignored, while an empty `operazione` list matches nothing.
 */
export function matchesFilters(filter: HeaderFilter, header: Header, moduli: ModuliKeys | null): boolean {
  const operazioni = header.operazione ?? [];
  const utilities = header.utility ?? [];
  const { min, max } = filter.operazioniCount ?? {};
  return (
    (!filter.tipoPersona || filter.tipoPersona === header.tipoPersona) &&
    (!filter.operazione || filter.operazione.some((code) => operazioni.includes(code))) &&
    (!min || operazioni.length >= min) &&
    (!max || operazioni.length <= max) &&
    (!filter.utility?.length || filter.utility.some((code) => utilities.includes(code))) &&
    (!filter.moduli || filter.moduli.every((code) => moduli?.[code]))
  );
}
