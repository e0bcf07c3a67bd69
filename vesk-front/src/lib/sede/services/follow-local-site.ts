import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { getFornitura } from '../../front-store-state';
import { SediService } from './sedi.service';

/** Loads the site that `fornitura.local` in the store selects, with the properties of a detail and `more`. */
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
