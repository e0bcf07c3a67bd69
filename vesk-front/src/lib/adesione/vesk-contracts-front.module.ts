import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { UploadRepository } from '@vesk-common/adesione/providers/upload.repository';
import { ContrattoAdesioneRepository } from '@vesk-contracts/for-other-programs/contratto-adesione.repository';
import { TemplatesRepository } from '@vesk-contracts/for-other-programs/templates.repository';
import { AdesioneStepComponent } from './components/adesione-step/adesione-step.component';
import { AdesioneOrchestratorComponent } from './components/orchestrator/adesione-orchestrator.component';
import { AdesioneTemplateRendererComponent } from './components/template-renderer/template-renderer.component';

/** The components and services of the enrollment. */
export const VeskContractsFrontModule = {
  components: [AdesioneOrchestratorComponent, AdesioneStepComponent, AdesioneTemplateRendererComponent],
  providers: [AdesioneRepository, TemplatesRepository, ContrattoAdesioneRepository, UploadRepository],
};
