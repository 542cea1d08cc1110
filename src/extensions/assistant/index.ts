/*
 * The AI assistant never touches the open project. `createAssistant` (`panel/`) describes the edited composition (`request/`), and the server
 * passes that on with the user's own key. The answer is a plan of known operations (`plan/`), which `applyAiPlan` tries out beside the project:
 * all of it works, or its reason shows. The user reads a line for each operation, and what they accept is one edit, as long as the project is
 * still as it was described.
 */

import './texts';

export { aiPlanSchema } from './plan/AiPlan';
export { aiLimits } from './plan/planValues';
export { aiContextSchema } from './request/AiContext';
export { planTimeMs, withoutKey } from './request/requestAiPlan';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { type AiAppliedPlan, applyAiPlan, takeAppliedAiProject } from './application/applyAiPlan';
export { describeAiOperations } from './application/describeAiOperations';
export type { AiOperation, AiPlan } from './plan/AiPlan';
export { parseAiPlan } from './plan/parseAiPlan';
export { type AiRequestSnapshot, aiSnapshotMatches, buildAiContext } from './request/buildAiContext';
export { type AiProvider, aiModelSuggestions, explainAiServerError, requestAiPlan } from './request/requestAiPlan';
