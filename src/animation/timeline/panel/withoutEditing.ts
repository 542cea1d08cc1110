import type { TimelinePanelProps } from './TimelinePanelProps';

/** What a viewer gets: nothing that changes the project. Graphs and effects still open, to be read. */
export function withoutEditing(props: TimelinePanelProps): TimelinePanelProps {
  if (!props.readOnly) return props;
  const { onUpdateEffects, onGraphTrackChange, onEffectGraphTrackChange, ...rest } = props;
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
] as const satisfies readonly (keyof TimelinePanelProps)[];

function nothing(): undefined {}
