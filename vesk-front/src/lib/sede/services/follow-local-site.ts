import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { followRecord } from '@vesk-common/loading/follow-selection';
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
  const detail = injectDetail(detailId, detailConfig);
  const sede = followRecord(
    () => {
      const { idSede } = fornitura().local;
      return idSede && detailConfig() ? { idSede, properties: [...more, ...detail.properties()] } : undefined;
    },
    ({ idSede, properties }) => sedi.getDettaglio(idSede, properties),
  );
  return { detailSource: detail.source, sede };
}
