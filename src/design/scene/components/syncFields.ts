import { fieldsWith } from '../fields/nodeFields';
import { text } from '../fields/text';

/** What an instance and all layers inside it take from their component. */
export const INSTANCE_SYNC_FIELDS = fieldsWith('instances', 'instance');

export const TEXT_OVERRIDE_FIELDS = fieldsWith('instances', 'layers').filter(
  (field) => field === 'name' || field in text,
);

/** What can be changed inside an instance and then stays. */
export const OVERRIDABLE_FIELDS = fieldsWith('instances', 'instance', 'layers');

/** What always follows the component. */
export const PLACEMENT_FIELDS = fieldsWith('instances', 'always');

/** What a layer inside an instance takes from the one that it follows. */
export const SYNCED_CHILD_FIELDS = fieldsWith('instances', 'instance', 'layers', 'always');
