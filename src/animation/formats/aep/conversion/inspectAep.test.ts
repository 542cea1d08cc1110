/*
 * Checks the inspection of whole projects: which compositions can be imported, how issues are
 * shared out when there are far too many, and where the limit on compositions lies. The projects
 * come from small model builders, and `messyLayers` serves as the flood of issues for two of the
 * tests.
 */
import { expect, test } from 'vitest';
import { aepComposition, aepLayer, aepProject } from '../testing/aepModel';
import { inspectAep } from './inspectAep';

test('each composition is judged by itself, and its issues carry names', () => {
  const good = aepComposition([aepLayer({ type: 'solid', sourceId: 9 })]);
  const bad = aepComposition([aepLayer({ name: 'Title', type: 'text' })], { id: 2, name: 'Intro' });
  const { compositions } = inspectAep(aepProject(good, bad));
  expect(compositions.map(({ canImport }) => canImport)).toEqual([true, false]);
  expect(compositions[1].issues).toContainEqual(
    expect.objectContaining({ code: 'layer-type', compositionName: 'Intro', layerName: 'Title' }),
  );
});

/** Each with 20 expressions. */
const messyLayers = Array.from({ length: 200 }, (_, id) => {
  // 200 layers with 20 such issues make 4000, and their messages alone have 3.6 million
  // characters, far above the size that a report is allowed below.
  const issue = {
    compositionId: 1,
    layerId: id,
    code: 'expression',
    message: 'x'.repeat(900),
    severity: 'warning',
  } as const;
  // The property differs from issue to issue, so that no two of a layer are the same.
  const issues = Array.from({ length: 20 }, (_, k) => ({ ...issue, property: `${k}` }));
  return aepLayer({ id, type: 'solid', sourceId: 9, issues });
});

test('a report stays small, and what it leaves out still forbids the import', () => {
  const inspection = inspectAep(aepProject(aepComposition(messyLayers)));
  expect(new TextEncoder().encode(JSON.stringify(inspection)).length).toBeLessThan(132_000);
  // The issues put in are all warnings, and yet the import must stay forbidden once there are more
  // of them than can be told.
  expect(inspection.compositions[0]).toMatchObject({ canImport: false });
  expect(inspection.compositions[0].issues.at(-1)).toMatchObject({ code: 'diagnostics-truncated' });
  expect(inspection.omittedIssueCount).toBe(inspection.compositions[0].omittedIssueCount);
});

test('however much is wrong with one composition, the others say why they can’t come over', () => {
  const named = (id: number) => aepComposition([aepLayer({ type: 'text', name: 'Title' })], { id });
  // With 41 compositions the project stays below the limit of 64, so each of them is really tried.
  // The messy one comes first and would use up the report if the lists didn't take turns.
  const { compositions } = inspectAep(
    aepProject(aepComposition(messyLayers), ...Array.from({ length: 40 }, (_, k) => named(k + 2))),
  );
  for (const { issues } of compositions.slice(1))
    expect(issues[0]).toMatchObject({ code: 'layer-type', layerName: 'Title' });
});

test('more than 64 compositions are too many to try', () => {
  // One more than is allowed. They are empty, so only their number can be the reason for the
  // error.
  const many = Array.from({ length: 65 }, (_, id) => aepComposition([], { id }));
  const { compositions, issues } = inspectAep(aepProject(...many));
  expect(compositions).toEqual([]);
  expect(issues.at(-1)).toMatchObject({ code: 'inspection-budget', severity: 'error' });
});
