import { computed, inject } from '@angular/core';
import { prepareParamsFromDetail } from '@vesk-common/graphql/graph-ql-utils';
import { DetailConfig, DetailSourceConfig, mapDetailSourceFields } from './models/detail-config';
import { DetailSourceConfigService } from './providers/detail-source-config.service';

/** The detail of one kind, with what a screen chooses of it. */
export function injectDetail(
  detailId: string,
  detailConfig: () => DetailConfig | null | undefined,
  adjust = (source: DetailSourceConfig) => source,
) {
  const known = inject(DetailSourceConfigService).getSource(detailId);
  if (!known) {
    throw new Error(`No detail has the id "${detailId}".`);
  }
  const source = computed(() => adjust(known));
  return {
    source,
    /** The paths of all that the detail shows, to ask the server for. */
    properties: computed(() =>
      prepareParamsFromDetail(detailConfig() ?? {}, mapDetailSourceFields(source().fields)),
    ),
  };
}
