/*
 * Goes through a layer's properties and notes those that would be lost in the conversion: masks,
 * time remapping, layer styles, turns in space and keys on properties outside the transform.
 * Expressions are looked for in the whole layer, while the other checks leave out the groups of
 * effects and shapes.
 */
import type { AepProperty } from '../project/AepProjectData';
import { flattenAepProperties, isNearZero } from './aepProperties';
import { aepTransformNames } from './applyAepLayerTransform';
import { type LayerScope, noteIssue } from './ConversionScope';
import { checkAepAnimation } from './checkAepAnimation';

/** Reports what a layer has beside its contents, its effects and a plain transform. */
export function checkAepFeatures(scope: LayerScope): void {
  const { properties } = scope.layer;
  checkAepAnimation(properties, scope, true);
  // Only top-level groups are left out here, together with all that lies below them.
  const checked = properties.filter(({ matchName }) => !checkedElsewhere.has(matchName));
  for (const property of checked.flatMap((each) => flattenAepProperties([each]))) {
    const { matchName, keys } = property;
    const note = (code: Parameters<typeof noteIssue>[1]) => noteIssue(scope, code, { property: matchName });
    if (/ADBE (?:Mask Parade|Time Remapping)/.test(matchName)) {
      // An empty mask group or a time remapping of zero without keys changes nothing and stays
      // unreported.
      if (property.children.length || isChanged(property)) note('layer-feature');
    } else if (keys.length && !aepTransformNames.has(matchName)) note('animated-property');
    if (matchName === 'ADBE Layer Styles' && flattenAepProperties(property.children).some(isLayerStyle))
      note('layer-feature');
    if (spatialTurns.has(matchName) && !property.value.every(isNearZero)) note('transform-feature');
  }
}

/**
 * Expressions inside these two groups are still found, since the animation check above gets the
 * unfiltered properties.
 */
const checkedElsewhere = new Set(['ADBE Effect Parade', 'ADBE Root Vectors Group']);

/**
 * Only the static value is compared with zero; keys on these are noted as an animated property,
 * because the transform names don't include them.
 */
const spatialTurns = new Set(['ADBE Skew', 'ADBE Orientation', 'ADBE Rotate X', 'ADBE Rotate Y']);

/**
 * An empty value counts as unchanged.
 */
function isChanged({ keys, value }: AepProperty): boolean {
  return keys.length > 0 || !value.every(isNearZero);
}

/**
 * A bare group has neither keys nor a value and so doesn't count by itself; the properties below
 * it are judged one by one.
 */
function isLayerStyle({ matchName, enabled, keys, value }: AepProperty): boolean {
  if (!enabled || matchName === 'ADBE Blend Options Group' || matchName === 'ADBE Adv Blend Group') return false;
  return matchName.endsWith('/enabled') || keys.length > 0 || value.length > 0;
}
