/*
 * Draws a shape of a pack as a small outline, from the layer it would become.
 */
import { useMemo } from 'react';
import { createProject } from '#animation/document';
import { LayerOutline } from '#animation/document/ui';
import { remembered } from '#platform/ui';
import type { AddonShape } from '../AddonPack';
import { addonShapeLayer } from '../addonShapeLayer';

/** The outline of a shape in a pack. */
export const PackedShape = remembered(function PackedShape({ shape }: { shape: AddonShape }) {
  const layer = useMemo(() => addonShapeLayer(shape, frame), [shape]);
  return <LayerOutline layer={layer} size={56} />;
});

/**
 * Shared by all outlines; it may stand below, as it's read only on rendering.
 */
const frame = createProject();
