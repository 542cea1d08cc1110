import { useMemo } from 'react';
import type { KeyRef } from '#animation/document';
import type { TimeAxis } from '../panel/TimeAxis';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { useTimeInView } from '../ruler/useTimeInView';
import { GroupLine } from './GroupLine';
import { LayerLine } from './LayerLine';
import { PropertyLine } from './PropertyLine';
import type { TimelineLine } from './timelineLines';

interface OverviewProps {
  axis: TimeAxis;
  /** Those in view. */
  lines: readonly TimelineLine[];
  isNarrow: boolean;
  isTouch: boolean;
}

/** The layers with their properties and keys. */
export function Overview({ axis, lines, isNarrow, isTouch }: OverviewProps) {
  const input = useOwner();
  const activeProperties = useTimeline((state) => state.activeProperties);
  const { from, to } = useTimeInView(axis);
  const { project, selected, layerSelection, selectedKeys, readOnly, collaboration } = input;
  const keysByProperty = useMemo(() => byProperty(selectedKeys), [selectedKeys]);
  const participants = collaboration?.participants.filter(
    ({ compositionId, frame }) => compositionId === collaboration.compositionId && Number.isFinite(frame),
  );
  const { pixelsPerSecond } = axis;
  const length = pixelsPerSecond * project.duration;

  return lines.map((line) => {
    const { layer, top, height } = line;
    if (line.kind === 'layer') {
      const others = participants?.filter(({ selectedLayerId }) => selectedLayerId === layer.id);
      return (
        <LayerLine
          key={layer.id}
          {...{ layer, top, height, length, pixelsPerSecond, readOnly, isNarrow }}
          isExpanded={line.isExpanded}
          isSelected={layerSelection ? layerSelection.includes(layer.id) : layer.id === selected}
          isChoosing={!!layerSelection}
          canLock={!!input.onToggleLock}
          {...(others?.length && { participants: others })}
        />
      );
    }
    if (line.kind === 'property') {
      const { property } = line;
      return (
        <PropertyLine
          key={`${layer.id} ${property}`}
          {...{ layer, property, top, height, length, pixelsPerSecond, from, to, readOnly, isNarrow }}
          isActive={layer.id === selected && property === (activeProperties[layer.id] ?? 'x')}
          selectedKeys={keysByProperty.get(propertyOf({ layerId: layer.id, property })) ?? none}
          isManySelected={selectedKeys.length > 1}
          reach={isTouch ? 22 : 15}
        />
      );
    }
    return <GroupLine key={`${layer.id} ${line.kind === 'group' ? line.group.id : ''}`} line={line} />;
  });
}

const none: readonly KeyRef[] = [];

function byProperty(keys: readonly KeyRef[]): Map<string, KeyRef[]> {
  const groups = new Map<string, KeyRef[]>();
  for (const key of keys) groups.set(propertyOf(key), [...(groups.get(propertyOf(key)) ?? []), key]);
  return groups;
}

function propertyOf({ layerId, property }: Pick<KeyRef, 'layerId' | 'property'>): string {
  return `${layerId}:${property}`;
}
