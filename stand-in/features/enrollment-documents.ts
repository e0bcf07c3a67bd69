import type { Feature } from '../feature.ts';
import { checkOpen, stageOf, stages } from '../stages.ts';
import { fileNameIn } from './requests.ts';

/** Documents that customers upload for a contract. Each upload field of its template has an id, the `slot`. */
export const feature: Feature = {
  enrollmentRoutes: {
    'GET api/v1/retailer/:offer/upload-zelk/:slot': (call) => ({
      files: stageOf(call).documents.filter(({ slot }) => slot === call.params.slot),
    }),
    'POST api/v1/retailer/:offer/upload-zelk/:slot/send': (call) => {
      const stage = stageOf(call);
      checkOpen(stage);
      const document = {
        idUploadLog: ++stages(call.world).last,
        userFileName: fileNameIn(call.body),
        slot: call.params.slot,
      };
      stage.documents.push(document);
      return document;
    },
    'POST api/v1/retailer/:offer/uploadlog/:document': (call) => {
      const stage = stageOf(call);
      checkOpen(stage);
      stage.documents = stage.documents.filter(
        ({ idUploadLog }) => String(idUploadLog) !== call.params.document,
      );
      return {};
    },
  },
};
