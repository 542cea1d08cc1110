/*
 * Works out the record of a layer within an instance, from which its overrides take their values.
 * A layer is first resolved for writing, then brought back by the instance's scale, and only then
 * turned into fields. That scale comes from the instance passed in, not from the layer.
 */
import { type DesignNode, scaleNodeFields } from '#design/scene';
import { definedFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { serializeLayoutProps } from '../layout/serializeLayoutProps';
import { writeShapeFields } from '../look/writeShapeFields';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { writeVariableModes } from '../variables/nodeVariables';

/** Files keep what lies in an instance at that size. */
export function atSizeInComponent(node: DesignNode, instance: DesignNode): DesignNode {
  const scale = uniformScaleOf(instance);
  if (scale === 1) return node;
  // At a scale of 2 the factor is 0.5. The results go over a copy, so the node passed in keeps its
  // own values.
  return { ...node, ...definedFields<Partial<DesignNode>>(scaleNodeFields(node, 1 / scale, false)) };
}

/** The records of layers in an instance, each worked out once. */
export function createNodeFields(
  context: FigWriteContext,
  instance: DesignNode,
): (target: DesignNode) => Fig.NodeChange {
  const known = new Map<DesignNode, Fig.NodeChange>();
  return (target) => {
    const fields =
      known.get(target) ??
      writeOverrideNodeFields(context, atSizeInComponent(resolveNodeForWrite(context, target), instance));
    // Kept by node object for as long as the returned function lives: a layer edited after its
    // first call still gets the earlier record.
    known.set(target, fields);
    return fields;
  };
}

/** All about a layer that an instance can change. */
function writeOverrideNodeFields(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { fontDigestMap: _digests, ...withoutTextLayout } = context;
  const variableModeBySetMap = writeVariableModes(context, node);
  const { name, visible, opacity, isMask: mask } = node;
  return {
    name,
    visible,
    opacity,
    mask,
    ...writeShapeFields(withoutTextLayout, node),
    ...serializeLayoutProps(context.graph, node),
    ...(variableModeBySetMap && { variableModeBySetMap }),
  };
}

export function uniformScaleOf({ componentScale }: Pick<DesignNode, 'componentScale'>): number {
  // Callers divide by this, so zero, negative, NaN or infinite scales must throw: 100 / 0 would
  // give an infinite size.
  if (Number.isFinite(componentScale) && componentScale > 0) return componentScale;
  throw new Error('Invalid instance uniform scale');
}
