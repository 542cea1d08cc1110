import { evaluateScene, sceneToSvgDocument } from '#animation/document';
import { convertAepComposition, parseAep } from '#animation/formats';
import { svgUrl } from './pictures';
import type { ImportedScene } from './readers';

/** The first composition of the file. Only the pictures beside the file can show what it should look like. */
export async function readAep(bytes: Uint8Array<ArrayBuffer>): Promise<ImportedScene> {
  const source = parseAep(bytes);
  const { project, issues } = convertAepComposition(source, source.compositions[0].id);
  if (!project) {
    const reasons = issues.filter(({ severity }) => severity === 'error').map(({ code }) => code);
    throw new Error([...new Set(reasons)].join(', '));
  }
  const scene = evaluateScene(project);
  return {
    size: project,
    reference: 'none',
    frames: [],
    outcome: `${project.layers.length} layers`,
    draw: (frame) => svgUrl(sceneToSvgDocument(scene, frame / project.fps)),
    drawReference: () => '',
  };
}
