import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { DetailConfig, mapDetailSourceFields } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { prepareParamsFromDetail } from '@vesk-common/utils/graph-ql-utils';
import { getFornitura } from '../../front-store-state';
import { SediService } from './sedi.service';

/** The site that the local side of the current supply names, with what a detail shows of it. */
export function followLocalSite(
  detailId: string,
  detailConfig: () => DetailConfig | undefined,
  more: readonly string[] = [],
) {
  const sedi = inject(SediService);
  const fornitura = inject(Store).selectSignal(getFornitura);
  const detailSource = inject(DetailSourceConfigService).getSource(detailId);
  const sede = followSelection(
    () => {
      const { idSede } = fornitura().local;
      const conf = detailConfig();
      return idSede && conf && detailSource
        ? {
            idSede,
            properties: [
              ...more,
              ...prepareParamsFromDetail(conf, mapDetailSourceFields(detailSource.fields)),
            ],
          }
        : undefined;
    },
    ({ idSede, properties }) => sedi.getDettaglio(idSede, properties),
  );
  return { detailSource, sede };
}
