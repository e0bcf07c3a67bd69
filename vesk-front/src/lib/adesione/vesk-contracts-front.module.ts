import { AdesioneStepComponent } from './components/adesione-step/adesione-step.component';
import { AdesioneOrchestratorComponent } from './components/orchestrator/adesione-orchestrator.component';
import { AdesioneTemplateRendererComponent } from './components/template-renderer/template-renderer.component';

/** The enrollment, with all of its screens. */
export const VeskContractsFrontModule = {
  components: [AdesioneOrchestratorComponent, AdesioneStepComponent, AdesioneTemplateRendererComponent],
};
