/*
 * Turns the lines in view into components by their kind: layer, property, or group heading. It
 * reads the owner's input and the store once for all lines, then hands each line only its own
 * share as props. Selected keys are sorted by property beforehand, so a property line finds its
 * keys by one lookup.
 */
import { useMemo } from 'react';
import type { AnyKeyRef, KeyRef } from '#animation/document';
import type { TimeAxis } from '../panel/TimeAxis';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { shownPropertyOf } from '../properties/ShownProperty';
import { participantsHere } from '../ruler/participantsHere';
import { useTimeInView } from '../ruler/useTimeInView';
import { GroupLine } from './GroupLine';
import { LayerLine } from './LayerLine';
import { layerLookOf } from './LayerLook';
import { PropertyLine } from './PropertyLine';
import type { TimelineLine } from './timelineLines';

interface LinesProps {
  axis: TimeAxis;
  /** The lines in view. */
  lines: readonly TimelineLine[];
  isNarrow: boolean;
  isTouch: boolean;
}

/** Each line gets only what it shows, so that a key that moves draws its own line alone. */
export function Lines({ axis, lines, isNarrow, isTouch }: LinesProps) {
  // When layerSelection is set it alone decides which layers look selected, and `selected` is not
  // consulted, even if the list is empty. Its mere presence also turns on choosing for every layer
  // line.
  const { selected, layerSelection, selectedKeys, readOnly, canLock, collaboration } = useOwner((input) => ({
    selected: input.selected,
    layerSelection: input.layerSelection,
    selectedKeys: input.selectedKeys,
    readOnly: input.readOnly,
    canLock: !!input.onToggleLock,
    collaboration: input.collaboration,
  }));
  // Needed for the colour of a layer, which layerLookOf works out with the compositions at hand.
  const compositions = useOwner(({ project }) => project.compositions);
  const activeProperties = useTimeline((state) => state.activeProperties);
  const { from, to } = useTimeInView(axis);
  // Regrouped only when the selection itself changes, not on each scroll or zoom.
  const keysByProperty = useMemo(() => byProperty(selectedKeys), [selectedKeys]);
  const participants = collaboration && participantsHere(collaboration);
  const { pixelsPerSecond } = axis;
  // 100 pixels a second and 12 seconds give strips 1200 pixels long, whatever part of them is in
  // view.
  const length = pixelsPerSecond * axis.duration;

  return lines.map((line) => {
    const { layer, top, height } = line;
    if (line.kind === 'layer') {
      // Those whose selected layer is this one. An empty result is not passed on, because filter
      // makes a new array each time and the prop would differ on every render.
      const others = participants?.filter(({ selectedLayerId }) => selectedLayerId === layer.id);
      return (
        <LayerLine
          key={layer.id}
          {...layerLookOf(layer, compositions)}
          top={top}
          height={height}
          length={length}
          pixelsPerSecond={pixelsPerSecond}
          canLock={canLock}
          readOnly={readOnly}
          isNarrow={isNarrow}
          isExpanded={line.isExpanded}
          isSelected={layerSelection ? layerSelection.includes(layer.id) : layer.id === selected}
          isChoosing={!!layerSelection}
          {...(others?.length && { participants: others })}
        />
      );
    }
    // A property counts as active only in the selected layer; one with no remembered choice falls
    // back to 'x'.
    if (line.kind === 'property') {
      const { property } = line;
      return (
        <PropertyLine
          key={`${layer.id} ${property}`}
          {...shownPropertyOf(layer, property)}
          top={top}
          height={height}
          length={length}
          pixelsPerSecond={pixelsPerSecond}
          from={from}
          to={to}
          readOnly={readOnly}
          isNarrow={isNarrow}
          isActive={layer.id === selected && property === (activeProperties[layer.id] ?? 'x')}
          selectedKeys={keysByProperty.get(propertyOf({ layerId: layer.id, property })) ?? none}
          isManySelected={selectedKeys.length > 1}
          reach={isTouch ? 22 : 15}
        />
      );
    }
    // A line of any other kind has no group, and GroupLine then shows its text for an empty layer.
    // React keys stay distinct within a layer: 'a' for the layer, 'a x' for a property, 'a
    // transform' for a group.
    const group = line.kind === 'group' ? { group: line.group, isOpen: line.isOpen } : {};
    return <GroupLine key={`${layer.id} ${group.group?.id}`} layerId={layer.id} top={top} height={height} {...group} />;
  });
}

/**
 * One shared array, so lines without selected keys receive the same reference on every render.
 */
const none: readonly KeyRef[] = [];

/**
 * Keys that have no property are left out, so they reach no property line. Within a group the
 * order of selection is kept.
 */
function byProperty(keys: readonly AnyKeyRef[]): Map<string, KeyRef[]> {
  const groups = new Map<string, KeyRef[]>();
  for (const key of keys) if (key.property) groups.set(propertyOf(key), [...(groups.get(propertyOf(key)) ?? []), key]);
  return groups;
}

/**
 * Serves both for filling the map and for looking up in it, so the two must keep using the same
 * form, such as 'a:rotation'.
 */
function propertyOf({ layerId, property }: Pick<KeyRef, 'layerId' | 'property'>): string {
  return `${layerId}:${property}`;
}
