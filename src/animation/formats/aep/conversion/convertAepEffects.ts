import { type LayerEffect, maxEffectKeysPerTrack, maxEffectsPerLayer } from '#animation/document';
import { reasonOf } from '../../reasonOf';
import type { AepEffectParameter } from '../effects/AepEffectSource';
import { convertAfterEffectsEffect, supportedAfterEffectsEffects } from '../effects/convertAfterEffectsEffect';
import { aepDetails } from '../issues/afterEffectsReport';
import type { AepProperty } from '../project/AepProjectData';
import { effectPoints } from '../project/inSourcePixels';
import { type LayerScope, noteIssue } from './ConversionScope';
import { convertAepKeys } from './convertAepKeys';

/** The effects of a layer of that size. */
export function convertAepEffects(scope: LayerScope, layerSize: { width: number; height: number }): LayerEffect[] {
  const converted: LayerEffect[] = [];
  for (const parade of scope.layer.properties) {
    if (parade.matchName !== 'ADBE Effect Parade') continue;
    if (parade.keys.length || parade.value.length || parade.children.length > maxEffectsPerLayer) {
      noteIssue(scope, 'effect-parameter', { property: parade.matchName });
      continue;
    }
    for (const effect of parade.children) {
      const property = effect.matchName;
      if (!supportedAfterEffectsEffects.has(property)) {
        noteIssue(scope, 'effect-unsupported', { property });
        continue;
      }
      try {
        const source = {
          matchName: property,
          enabled: parade.enabled && effect.enabled,
          parameters: effectParameters(effect, scope),
          layerSize,
        };
        const made = convertAfterEffectsEffect(source, scope.composition.duration, (code) =>
          noteIssue(scope, code, { property }),
        );
        if (!parade.enabled) noteIssue(scope, 'effect-master', { property });
        if (converted.length + made.length > maxEffectsPerLayer) throw new Error(aepDetails.effectCount);
        converted.push(...made);
      } catch (failure) {
        noteIssue(scope, 'effect-parameter', { property, message: reasonOf(failure) });
      }
    }
  }
  return converted;
}

function effectParameters(effect: AepProperty, scope: LayerScope): Map<string, AepEffectParameter> {
  if (effect.keys.length || effect.value.length) throw new Error(aepDetails.effectNode);
  // A shape layer has no size of its own that points could be shares of.
  if (scope.layer.type === 'shape' && effectPoints.has(effect.matchName)) throw new Error(aepDetails.shapeGradient);
  const parameters = new Map<string, AepEffectParameter>();
  for (const parameter of effect.children) {
    const { matchName, keys, children } = parameter;
    const value = parameter.value.length ? parameter.value : (keys[0]?.value ?? []);
    if (matchName === 'ADBE Effect Built In Params' && !value.length && !children.length) continue;
    if (parameters.has(matchName) || children.length || keys.length > maxEffectKeysPerTrack)
      throw new Error(`Неподдерживаемый параметр ${matchName}`);
    if (keys.some((key) => key.value.length !== value.length)) throw new Error(aepDetails.keyDimensions(matchName));
    parameters.set(matchName, {
      value,
      animated: keys.length > 0,
      keys: (component) => convertAepKeys(parameter, component, scope),
    });
  }
  return parameters;
}
