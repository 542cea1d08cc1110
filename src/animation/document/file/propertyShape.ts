import { z } from 'zod';
import { type FirstProperty, type LaterProperty, laterProperties } from '../project/AnimationProject';
import { forEachProperty } from '../project/forEachProperty';
import { schemaPropertyRanges } from './schemaPropertyRanges';

type PropertyShape = Record<FirstProperty, z.ZodNumber> & Record<LaterProperty, z.ZodExactOptional<z.ZodNumber>>;

/** The properties of a layer that is handed over as a value, as fields of a schema. It needn't say those that came later. */
export const propertyShape = forEachProperty((property) => {
  const [min, max] = schemaPropertyRanges[property];
  const value = z.number().min(min).max(max);
  return Object.hasOwn(laterProperties, property) ? value.exactOptional() : value;
}) as PropertyShape; // which of them is which only shows at run time
