import { combineLatest, distinctUntilChanged, filter, map, startWith, switchMap } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { followSiblings } from '@qor/forms/live';
import { chosenLines } from '../functions/righe-contratto';
import { ContiCorrentiSources, Controls } from '../sources';

/** Which contract lines the bank shall pay, and how. */
export function sedeControls({ fields, getTipiPagamento, righe$ }: ContiCorrentiSources): Controls {
  const modalitaPagamento = (codUtility: 'EE' | 'GAS') => {
    const chosen = (control: QorFormControl) =>
      combineLatest([
        righe$,
        followSiblings(control, (siblings) => siblings['RigheContrattoDaAssociare'] as string[] | null),
      ]).pipe(
        map(([righe, ids]) => chosenLines(righe, ids, codUtility)),
        distinctUntilChanged((before, now) => String(before) === String(now)),
      );
    return {
      label: `Modalità di pagamento (${codUtility})`,
      required: true,
      hidden: (control: QorFormControl) =>
        chosen(control).pipe(
          map((ids) => !ids.length),
          startWith(true),
        ),
      renderer: fields.select({
        // Hidden, the field keeps what it holds, and with it the choices.
        optionsFactory: (control) =>
          chosen(control).pipe(
            filter((ids) => ids.length > 0),
            switchMap(getTipiPagamento),
          ),
      }),
    };
  };
  return {
    RigheContrattoDaAssociare: {
      label: 'Sede da associare',
      required: true,
      renderer: fields.lines(righe$),
    },
    ModalitaPagamentoEE: modalitaPagamento('EE'),
    ModalitaPagamentoGAS: modalitaPagamento('GAS'),
  };
}
