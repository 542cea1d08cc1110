/*
 * Rows that say how the document treats the fields tying a node to components, and, in the second
 * table, to variables. Most start from `plain` or one of the three shared rows below and override
 * what differs, so an override has to stand after its spread. `nodeFields` merges both tables with
 * the others, and loops over `fieldRows` read them from there.
 */
import { cloneInstanceOverrides } from '../components/InstanceOverrides';
import { cloneEach, cloneRecord } from '../nodes/cloneRecords';
import { type FieldRows, plain } from './FieldRow';

const records = { ...plain, copy: cloneEach, isAlwaysThere: true } as const;
const map = { ...plain, copy: cloneRecord, isNeverShared: true } as const;
/**
 * Overriding `copy` alone, as `instanceOverrides` does, keeps `isNeverShared` and `refers`.
 */
const references = { ...map, refers: true } as const;

/** Components, their instances, and the libraries that both come from. */
export const components = {
  componentId: { ...plain, refers: true },
  instanceOverrides: { ...references, copy: cloneInstanceOverrides },
  componentScale: { ...plain, instances: 'special' },
  componentPropertyDefinitions: { ...records, copy: structuredClone, refers: true },
  componentPropertyReferences: { ...records, instances: 'special', refers: true },
  componentPropertyAssignments: references,
  componentPropertyValues: map,
  variantPropSpecs: { ...records, refers: true },
  isExposedInstance: plain,
  symbolDescription: plain,
  symbolLinks: records,
  componentKey: plain,
  sourceLibraryKey: plain,
  publishId: plain,
  overrideKey: plain,
  sharedSymbolVersion: plain,
  publishedVersion: plain,
  librarySource: { ...plain, copy: structuredClone },
  isPublishable: plain,
  isSymbolPublishable: plain,
} satisfies Partial<FieldRows>;

/**
 * An instance itself takes over bindings and modes, not just the layers in it. Both scale maps
 * lack `refers`, since they don't count as leading to ids.
 */
export const variables = {
  boundVariables: { ...references, instances: 'instance' },
  variableBindingScales: { ...map, instances: 'special' },
  variableAssignmentScales: map,
  variableModes: { ...references, instances: 'instance' },
} satisfies Partial<FieldRows>;
