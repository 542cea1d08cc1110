import { isNearZero } from './aepProperties';
import { type LayerScope, noteIssue } from './ConversionScope';

/** Reports switches of the layer and ways of running its time that the studio doesn't have. */
export function checkAepLayerModes(scope: LayerScope): void {
  const { layer } = scope;
  const { threeD, adjustment, guide, motionBlur, collapseTransform, parentId, matteType, matteLayerId } = layer;
  const isCollapsed = collapseTransform && layer.type !== 'shape';
  const relations = parentId || matteType || matteLayerId;
  if (threeD || adjustment || guide || motionBlur || isCollapsed || relations || layer.blendMode !== 'normal')
    noteIssue(scope, 'layer-mode');
  if (!isNearZero(layer.stretch - 1)) noteIssue(scope, 'time-stretch');
}
