import './texts';

export { aiPlanSchema } from './plan/AiPlan';
export { aiContextSchema } from './request/AiContext';
export { withoutKey } from './request/requestAiPlan';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { type AiAppliedPlan, applyAiPlan, takeAppliedAiProject } from './application/applyAiPlan';
export { describeAiOperations } from './application/describeAiOperations';
export type { AiOperation, AiPlan } from './plan/AiPlan';
export { parseAiPlan } from './plan/parseAiPlan';
export { type AiRequestSnapshot, aiSnapshotMatches, buildAiContext } from './request/buildAiContext';
export { type AiProvider, aiModelSuggestions, explainAiServerError, requestAiPlan } from './request/requestAiPlan';
