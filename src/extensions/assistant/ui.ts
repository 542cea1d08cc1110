import './texts';

export { takeAppliedAiProject } from './application/applyAiPlan';
export { AiAssistantPanel } from './panel/AiAssistantPanel';
