import { isNearZero } from './aepProperties';
import { type LayerScope, noteIssue } from './ConversionScope';

/** Reports switches of the layer and ways of running its time that the studio doesn't have. */
export function checkAepLayerModes(scope: LayerScope): void {
  const { layer } = scope;
  const { threeD, adjustment, guide, motionBlur } = layer;
  const modes = {
    threeD,
    adjustment,
    guide,
    motionBlur,
    collapseTransform: layer.collapseTransform && layer.type !== 'shape',
    parent: layer.parentId !== 0,
    matte: layer.matteType !== 0 || layer.matteLayerId !== 0,
    blendMode: layer.blendMode !== 'normal',
  };
  for (const [property, isOn] of Object.entries(modes)) if (isOn) noteIssue(scope, 'layer-mode', { property });
  if (!isNearZero(layer.stretch - 1)) noteIssue(scope, 'time-stretch');
}
