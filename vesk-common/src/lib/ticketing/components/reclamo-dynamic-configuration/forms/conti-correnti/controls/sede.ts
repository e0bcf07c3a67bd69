import { combineLatest, distinctUntilChanged, filter, map, switchMap } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { followSiblings } from '@qor/forms/follow-siblings';
import { chosenLines } from '../functions/righe-contratto';
import { ContiCorrentiDesign, ContiCorrentiSources } from '../sources';

/** The contract lines to be paid from this bank account, and their payment type. */
export function sedeControls(
  { form, righeContratto }: ContiCorrentiDesign,
  { getTipiPagamento, righe$ }: ContiCorrentiSources,
) {
  const modalitaPagamento = (codUtility: 'EE' | 'GAS') => {
    /** Emits the chosen lines of this utility. No list while the lines are chosen but not loaded. */
    const chosen = (control: QorFormControl) =>
      combineLatest([
        righe$,
        followSiblings(control, (siblings) => siblings['RigheContrattoDaAssociare'] as string[] | null),
      ]).pipe(
        map(([righe, ids]) => (ids?.length ? righe && chosenLines(righe, ids, codUtility) : [])),
        distinctUntilChanged((before, now) => String(before) === String(now)),
      );
    // A hidden field keeps its value, so its choices stay too.
    const tipiPagamento = (control: QorFormControl) =>
      chosen(control).pipe(
        filter((ids): ids is string[] => Boolean(ids?.length)),
        switchMap((ids) => getTipiPagamento(ids)),
      );
    const hidden = (control: QorFormControl) => chosen(control).pipe(map((ids) => !ids?.length));
    return form.select(null, `Modalità di pagamento (${codUtility})`, tipiPagamento, {
      hidden,
      required: true,
    });
  };
  return {
    RigheContrattoDaAssociare: righeContratto('Sede da associare', righe$),
    ModalitaPagamentoEE: modalitaPagamento('EE'),
    ModalitaPagamentoGAS: modalitaPagamento('GAS'),
  };
}
