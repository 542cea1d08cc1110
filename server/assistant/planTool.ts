import { z } from 'zod';
import { aiPlanSchema } from '#extensions/assistant';

/** With this tool a model says its plan. The page adds to which request that belongs, and checks all of it again. */
export const planTool = {
  name: 'propose_plan',
  description: 'Proposes changes of the open composition to the user.',
  schema: {
    ...z.toJSONSchema(aiPlanSchema.pick({ summary: true, operations: true }), { io: 'input', override: asPlainList }),
    type: 'object' as const,
  },
};

/** Not every provider takes lists that say for each place what stands there. Ours have numbers in all of them. */
function asPlainList({ jsonSchema }: { jsonSchema: z.core.JSONSchema.BaseSchema }): void {
  const { prefixItems: places } = jsonSchema;
  if (!places) return;
  delete jsonSchema.prefixItems;
  Object.assign(jsonSchema, { items: { type: 'number' }, minItems: places.length, maxItems: places.length });
}
