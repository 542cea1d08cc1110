/*
 * Turns the effects of an After Effects layer into the studio's layer effects. It looks through
 * the layer's properties for effect parades, gathers the parameters of each supported effect in a
 * map by match name, and passes them on to `convertAfterEffectsEffect` with the layer and, where
 * one can be given, its middle. What goes wrong within one effect is thrown and caught around that
 * effect, so it ends as an issue while its neighbours still convert. Keyframes wait in closures
 * until the effect's converter asks for them.
 */
import {
  type Layer,
  type LayerEffect,
  layerBounds,
  maxEffectKeysPerTrack,
  maxEffectsPerLayer,
} from '#animation/document';
import type { Vector } from '#basics';
import { reasonOf } from '../../reasonOf';
import type { AepEffectParameter } from '../effects/AepEffectSource';
import { convertAfterEffectsEffect, supportedAfterEffectsEffects } from '../effects/convertAfterEffectsEffect';
import { aepDetails } from '../issues/afterEffectsReport';
import type { AepProperty } from '../project/AepProjectData';
import { type LayerScope, noteIssue } from './ConversionScope';
import { convertAepKeys } from './convertAepKeys';

/** The effects for a layer that stands in its place. */
export function convertAepEffects(scope: LayerScope, layer: Layer): LayerEffect[] {
  const converted: LayerEffect[] = [];
  const middle = middleOf(layer, scope);
  for (const parade of scope.layer.properties) {
    if (parade.matchName !== 'ADBE Effect Parade') continue;
    // A parade is skipped whole, with a single issue, when it has keys or a value of its own or
    // too many children; it isn't cut down to the first effects.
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
          layerSize: layer,
          ...(middle && { middle }),
        };
        const made = convertAfterEffectsEffect(source, scope.composition.duration, (code) =>
          noteIssue(scope, code, { property }),
        );
        if (!parade.enabled) noteIssue(scope, 'effect-master', { property });
        // One effect can become several entries, so the sum is tested before the push: an effect
        // that doesn't fit is left out entirely, and a later one that makes fewer entries may
        // still get in.
        if (converted.length + made.length > maxEffectsPerLayer) throw new Error(aepDetails.effectCount);
        converted.push(...made);
      } catch (failure) {
        const message = reasonOf(failure);
        // The parameter at fault is known only by the end of the message, so an error about a
        // parameter has to finish with its match name. Otherwise the issue names just the effect.
        const parameter = effect.children.find(({ matchName }) => message.endsWith(matchName));
        const name = parameter?.definition?.name.trim();
        noteIssue(scope, 'effect-parameter', { property: name ? `${property} · ${name}` : property, message });
      }
    }
  }
  return converted;
}

/** The points of a layer's effects are measured on what it shows, but those of shapes in the composition around them. */
function middleOf(layer: Layer, scope: LayerScope): Vector | undefined {
  const { width, height, rotation, scaleX, scaleY, tracks } = layer;
  if (scope.layer.type !== 'shape') return [width / 2, height / 2];
  // Fading doesn't move anything, so a track for opacity is the only one that leaves the middle
  // fixed.
  const moves = Object.keys(tracks).some((property) => property !== 'opacity');
  // A turned, mirrored or unevenly scaled shape layer gets no middle, and the source then has no
  // `middle` at all.
  if (moves || rotation || scaleX !== scaleY || scaleX <= 0) return undefined;
  const { minX, maxX, minY, maxY } = layerBounds(layer);
  return [(minX + maxX) / 2, (minY + maxY) / 2];
}

/**
 * Throws at the first parameter that can't be taken, which drops the whole effect instead of
 * converting it with a gap.
 */
function effectParameters(effect: AepProperty, scope: LayerScope): Map<string, AepEffectParameter> {
  if (effect.keys.length || effect.value.length) throw new Error(aepDetails.effectNode);
  if (scope.layer.type === 'shape' && gradients.has(effect.matchName)) throw new Error(aepDetails.shapeGradient);
  const parameters = new Map<string, AepEffectParameter>();
  for (const parameter of effect.children) {
    const { matchName, keys, children, definition, record } = parameter;
    // Without a value of its own, a parameter takes that of its first key. Its length then sets
    // how many components all the other keys must have.
    const value = parameter.value.length ? parameter.value : (keys[0]?.value ?? []);
    if (matchName === 'ADBE Effect Built In Params' && !value.length && !children.length) continue;
    if (parameters.has(matchName) || children.length || keys.length > maxEffectKeysPerTrack)
      throw new Error(`Неподдерживаемый параметр ${matchName}`);
    if (keys.some((key) => key.value.length !== value.length)) throw new Error(aepDetails.keyDimensions(matchName));
    parameters.set(matchName, {
      value,
      animated: keys.length > 0,
      // Each call adds the parameter's keys to the scope's total, so asking twice for one
      // component uses up the budget twice.
      keys: (component) => convertAepKeys(parameter, component, scope),
      ...(definition && { definition }),
      ...(record && `${record}` !== `${definition?.record}` && { record }),
    });
  }
  return parameters;
}

/** Their points would have to follow the shape. */
const gradients = new Set(['ADBE Ramp', 'ADBE 4ColorGradient']);
