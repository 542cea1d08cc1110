/*
 * Replaces the editing callbacks of the owner's operations, so callers can use the result like the
 * original without reaching the owner's edits.
 */
import type { TimelineOperations } from './TimelineOwner';

/** What a viewer may ask for: nothing that changes the project. Graphs and effects still open, to be read. */
export function withoutEditing(operations: TimelineOperations): TimelineOperations {
  const { onUpdateEffects, onGraphTrackChange, onEffectGraphTrackChange, ...rest } = operations;
  // Later spreads win over `rest`. Optional edits become undefined, as if the owner had not given
  // them, while required ones stay callable and do nothing. The last three become empty functions
  // only if the owner gave them, so a check for their presence has the same result.
  return {
    ...rest,
    ...Object.fromEntries(optionalEdits.map((name) => [name, undefined])),
    ...Object.fromEntries(requiredEdits.map((name) => [name, nothing])),
    ...(onUpdateEffects && { onUpdateEffects: nothing }),
    ...(onGraphTrackChange && { onGraphTrackChange: nothing }),
    ...(onEffectGraphTrackChange && { onEffectGraphTrackChange: nothing }),
  };
}

const requiredEdits = ['onMoveKeys', 'onToggleKey', 'onValue', 'onShapeValue', 'onToggle', 'onAdd'] as const;

const optionalEdits = [
  'onToggleAnimation',
  'onDragLayerTime',
  'onToggleLock',
  'onLayerAction',
  'onGroupLayers',
  'onAnimateLayers',
  'onAddEffect',
  'onEditShape',
  'onAdjustValues',
  'onPasteKey',
  'onDuplicateKeys',
  'onDeleteKeys',
  'onEaseKeys',
  'onToggleKeyEasyEase',
  'onToggleKeyHold',
  'onTogglePairedKey',
] as const satisfies readonly (keyof TimelineOperations)[];

function nothing(): undefined {}
