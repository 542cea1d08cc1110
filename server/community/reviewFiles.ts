import { existsSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { evaluateScene, parseProjectSchema, sceneToSvgDocument } from '#animation/document';
import { unpackText } from '../answers/packedText';
import { type Markup, markup } from '../pages/markup';
import type { ReviewedState } from './reviewedStates';

/** Writes a file for each state, by which it can be judged: frames of a work, or the text of a package. Gives their paths. Files of earlier reviews go. */
export function writeReviewFiles(dataFolder: string, states: readonly ReviewedState[]): string[] {
  const folder = join(dataFolder, 'review');
  const names = states.map(({ id, name, kind }) => `${id}-${name}.${kind === 'work' ? 'html' : 'json'}`);
  mkdirSync(folder, { recursive: true });
  for (const old of readdirSync(folder)) if (!names.includes(old)) rmSync(join(folder, old));
  return states.map((state, k) => {
    const path = join(folder, names[k]);
    if (!existsSync(path)) writeFileSync(path, state.kind === 'work' ? workPage(state) : packageText(state));
    return path;
  });
}

function packageText({ content }: ReviewedState): string {
  return JSON.stringify(JSON.parse(unpackText(content)), null, 2);
}

function workPage(state: ReviewedState): string {
  let frames: Markup | Markup[];
  try {
    frames = framesOf(state);
  } catch (failure) {
    // The others can still be looked at.
    frames = markup`<p>This work can't be drawn: ${String(failure)}</p>`;
  }
  return markup`<!doctype html><meta charset="utf-8"><title>${state.title}</title>
<style>
  body { display: grid; grid-template-columns: repeat(auto-fill, minmax(240px, 1fr)); gap: 16px; font: 14px system-ui }
  figure { margin: 0 }
  img { width: 100%; background: #8884 }
</style>
${frames}`.text;
}

/** Frames from the whole time, so that nothing can hide behind the first. */
function framesOf({ content }: ReviewedState): Markup[] {
  const project = parseProjectSchema(JSON.parse(unpackText(content)));
  const scene = evaluateScene(project);
  const frames: Markup[] = [];
  let room = mostCharacters;
  for (let k = 0; k < mostFrames && room > 0; k++) {
    const time = (project.duration * k) / mostFrames;
    const picture = sceneToSvgDocument(scene, time);
    room -= picture.length;
    // As an image a frame can neither run nor load anything.
    const address = `data:image/svg+xml;base64,${Buffer.from(picture).toString('base64')}`;
    frames.push(markup`<figure><img src="${address}" alt=""><figcaption>${time.toFixed(2)} s</figcaption></figure>`);
  }
  return frames;
}

const mostFrames = 24;

/** A heavy work comes with fewer frames. */
const mostCharacters = 50_000_000;
