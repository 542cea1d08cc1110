import { existsSync, mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { evaluateScene, parseProjectSchema, type Scene, sceneToSvgDocument } from '#animation/document';
import { TimeIsUp, withinTime } from '#basics';
import { unpackText } from '../answers/packedText';
import { type Markup, markup } from '../pages/markup';
import type { ReviewedState } from './reviewedStates';
import { turningPointsOf } from './turningPoints';

/**
 * Writes a file for each state, by which it can be judged: frames of a work, or the text of a package. Gives their paths. Files of earlier reviews go.
 * A small work can have a large file, so the last states have none until those before them are answered.
 */
export function writeReviewFiles(dataFolder: string, states: readonly ReviewedState[]): (string | undefined)[] {
  const folder = join(dataFolder, 'review');
  const names = states.map(({ id, name, kind }) => `${id}-${name}.${kind === 'work' ? 'html' : 'txt'}`);
  mkdirSync(folder, { recursive: true });
  for (const old of readdirSync(folder)) if (!names.includes(old)) rmSync(join(folder, old));
  let size = 0;
  return states.map((state, k) => {
    const path = join(folder, names[k]);
    if (size >= mostBytes) {
      rmSync(path, { force: true });
      return undefined;
    }
    // An earlier version of the studio wrote larger ones.
    const isThere = existsSync(path) && statSync(path).size <= mostOfOne;
    if (!isThere && !writeIfRoom(path, state.kind === 'work' ? workPage(state) : packageText(state))) return undefined;
    size += statSync(path).size;
    return path;
  });
}

/** On a full disk the list alone tells what waits. */
function writeIfRoom(path: string, text: string): boolean {
  try {
    writeFileSync(path, text);
    return true;
  } catch (failure) {
    if (Object(failure).code !== 'ENOSPC') throw failure;
    rmSync(path, { force: true });
    return false;
  }
}

/** Of all files together; the last one may go beyond it. */
const mostBytes = 120_000_000;

/** Of a single file. A frame of the largest project has room in it. */
const mostOfOne = mostBytes / 10;

/** A plugin's code stands below the rest, as its author wrote it. */
function packageText({ content }: ReviewedState): string {
  const { code, ...rest } = JSON.parse(unpackText(content));
  const facts = JSON.stringify(typeof code === 'string' ? rest : { ...rest, code }, null, 2);
  const text = typeof code === 'string' ? `${facts}\n\n${code}\n` : facts;
  // Nothing stands there unseen, or in another order than it runs.
  return text.replace(
    /(?![\n\t])[\p{Cc}\p{Bidi_Control}]/gu,
    (mark) => `\\u${mark.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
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

/** The work as it plays, and single frames of it to look at longer, as far as there is room. */
function framesOf({ content }: ReviewedState): Markup[] {
  const project = parseProjectSchema(JSON.parse(unpackText(content)));
  const scene = evaluateScene(project);
  const pictureAt = (time: number) => pictureAddress(sceneToSvgDocument(scene, time));
  const { duration } = project;
  const singles = new Map<number, string>();
  let room = mostOfFrames;
  const turningPoints = findTurningPoints(scene);
  const spread = Array.from({ length: mostFrames }, (_, k) => (duration * k) / mostFrames);
  for (const time of new Set([...(turningPoints ?? []), ...spread])) {
    const picture = pictureAt(time);
    // The film gets the other half, if there is more than one frame at all.
    if (room - picture.length < (singles.size ? mostOfFrames / 2 : 0) || singles.size >= mostSingles) break;
    singles.set(time, picture);
    room -= picture.length;
  }
  // A heavy work plays with fewer frames.
  const fitting = Math.floor((room * singles.size) / Math.max(1, mostOfFrames - room));
  const wanted = Math.max(1, Math.round(duration * filmRate));
  const filmWith = (count: number) => Array.from({ length: count }, (_, k) => pictureAt((duration * k) / count));
  let film = filmWith(Math.min(wanted, fitting));
  while (film.reduce((sum, { length }) => sum + length, 0) > room) film = filmWith(Math.floor(film.length / 2));
  const isWhole = singles.size > 0 && turningPoints?.every((time) => singles.has(time));
  return [
    ...(isWhole
      ? []
      : [markup`<p>This work is too heavy to be shown whole here. Play it in the studio before you decide.</p>`]),
    ...(film.length ? [filmOf(film, duration)] : []),
    ...[...singles].sort(([a], [b]) => a - b).map(([time, picture]) => singleFrame(time, picture)),
  ];
}

/** Nothing where that takes too long to find out. */
function findTurningPoints(scene: Scene): number[] | undefined {
  try {
    return withinTime(longestSearch, () => turningPointsOf(scene));
  } catch (failure) {
    if (failure instanceof TimeIsUp) return undefined;
    throw failure;
  }
}

/** Milliseconds. */
const longestSearch = 3000;

/** One picture after another, without a script. */
function filmOf(pictures: readonly string[], duration: number): Markup {
  const shown = duration / pictures.length;
  const frames = pictures.map(
    (picture, k) => markup`<img alt="" style="animation-delay: ${k * shown}s" src="${picture}">`,
  );
  return markup`<style>
  .film { display: grid; grid-column: span 2; grid-row: span 2 }
  .film > img { grid-area: 1 / 1; visibility: hidden; animation: show ${duration}s steps(1) infinite }
  @keyframes show { 0% { visibility: visible } ${100 / pictures.length}% { visibility: hidden } }
</style>
<figure class="film">${frames}</figure>`;
}

function singleFrame(time: number, picture: string): Markup {
  return markup`<figure><img src="${picture}" alt=""><figcaption>${time.toFixed(2)} s</figcaption></figure>`;
}

/** As an image a frame can neither run nor load anything. */
function pictureAddress(picture: string): string {
  return `data:image/svg+xml;base64,${Buffer.from(picture).toString('base64')}`;
}

const mostFrames = 24;

const mostSingles = 500;

/** Frames a second. What shows between two of them stands beside the film. */
const filmRate = 10;

/** Characters of all pictures in a file, beside which the rest of it is small. */
const mostOfFrames = mostOfOne - 100_000;
