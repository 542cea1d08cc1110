import type { DesignNode } from '../nodes/DesignNode';

/** Layers that lie beside each other, and the masks that cut them; none for those at the bottom. */
export interface MaskGroup {
  readonly masks: readonly DesignNode[];
  readonly content: readonly DesignNode[];
}

/** From the bottom up. Masks that follow one another show together what lies above them beside them, up to the next mask. */
export function maskGroups(layers: Iterable<DesignNode>): readonly MaskGroup[] {
  const groups: { masks: DesignNode[]; content: DesignNode[] }[] = [{ masks: [], content: [] }];
  for (const layer of layers) {
    const isMask = layer.isMask && layer.visible;
    const last = groups[groups.length - 1];
    const isApart = last.masks.length > 0 && last.masks[0].parentId !== layer.parentId;
    if (isApart || (isMask && last.content.length)) groups.push({ masks: [], content: [] });
    const { masks, content } = groups[groups.length - 1];
    (isMask ? masks : content).push(layer);
  }
  return groups;
}
