import './texts';

export { type AiAppliedPlan, applyAiPlan, takeAppliedAiProject } from './application/applyAiPlan';
export { describeAiOperations } from './application/describeAiOperations';
export { type AiOperation, type AiPlan, aiPlanSchema } from './plan/AiPlan';
export { parseAiPlan } from './plan/parseAiPlan';
export { aiContextSchema } from './request/AiContext';
export { type AiRequestSnapshot, aiSnapshotMatches, buildAiContext } from './request/buildAiContext';
export {
  type AiProvider,
  aiModelSuggestions,
  explainAiServerError,
  requestAiPlan,
  withoutKey,
} from './request/requestAiPlan';
