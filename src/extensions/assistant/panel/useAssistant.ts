import { createStoreContext } from '#platform/ui';
import type { AssistantState } from './AssistantState';
import type { Assistant } from './createAssistant';

/** The assistant with its operations, or with a selector what a component shows of its state. */
export const [AssistantProvider, useAssistant] = createStoreContext<Assistant, AssistantState>();
