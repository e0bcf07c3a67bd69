import { computed, inject } from '@angular/core';
import { prepareParamsFromDetail } from '@vesk-common/graphql/graph-ql-utils';
import { DetailConfig, DetailSourceConfig, mapDetailSourceFields } from './models/detail-config';
import { DetailSourceConfigService } from './providers/detail-source-config.service';

/** The source of a detail, and the fields that a screen needs of it. */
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
    /** Paths of the fields that the detail shows, for the query to the server. */
    properties: computed(() =>
      prepareParamsFromDetail(detailConfig() ?? {}, mapDetailSourceFields(source().fields)),
    ),
  };
}
