import type { Feature } from '../feature.ts';
import { checkOpen, stageOf, stages } from '../stages.ts';
import { fileNameIn } from './requests.ts';

/** What customers send with a contract. Each slot of its template holds its own papers. */
export const feature: Feature = {
  enrollmentRoutes: {
    'GET api/v1/retailer/:offer/upload-zelk/:slot': (call) => ({
      files: stageOf(call).papers.filter(({ slot }) => slot === call.params.slot),
    }),
    'POST api/v1/retailer/:offer/upload-zelk/:slot/send': (call) => {
      const stage = stageOf(call);
      checkOpen(stage);
      const paper = {
        idUploadLog: ++stages(call.world).last,
        userFileName: fileNameIn(call.body),
        slot: call.params.slot,
      };
      stage.papers.push(paper);
      return paper;
    },
    'POST api/v1/retailer/:offer/uploadlog/:paper': (call) => {
      const stage = stageOf(call);
      checkOpen(stage);
      stage.papers = stage.papers.filter(({ idUploadLog }) => String(idUploadLog) !== call.params.paper);
      return {};
    },
  },
};
