import { validateDrawnPoints } from '../checks/validateDrawnPoints';
import type { AnimationProject } from '../project/AnimationProject';
import { drawInTurn } from './drawInTurn';
import { evaluateScene, type Scene } from './evaluateScene';
import { playTogether } from './playTogether';
import { restingTime } from './restingTime';
import { createSceneView } from './sceneView';

/** Shows projects in an element of the page, and does nothing while nobody can see it. */
export interface PreviewPlayer {
  /** Plays the project in a loop, or shows the frame that stands for it. */
  show(project: AnimationProject, isPlaying: boolean): void;
  close(): void;
}

/** Hears that a project stands still where it should play, because its frames held the page. `goOn` plays it all the same. */
export type OnStandstill = (goOn: () => void) => void;

/** What whoever shows the element hears. */
interface Listener {
  onStandstill: OnStandstill;
  /** The project can't be shown: it is broken, or a single frame would hold the page. */
  onFailure(): void;
}

/** Makes the player of one element. All ids in its pictures begin with `namespace`. */
export function createPreviewPlayer(
  box: Element,
  namespace: string,
  { onStandstill, onFailure }: Listener,
): PreviewPlayer {
  let draw = createPicture(box, namespace);
  let project: AnimationProject | undefined;
  let isPlaying = false;
  /** The user plays it although it is slow. */
  let isWanted = false;
  /** Milliseconds, like the next. */
  let time = 0;
  let sinceDrawn = 0;
  let stop = () => {};
  let giveUp = () => {};

  let { width } = box.getBoundingClientRect();
  let isInView = isInWindow(box);
  const observer = new IntersectionObserver((changes) => {
    const last = changes.at(-1);
    isInView = last?.isIntersecting ?? false;
    width = last?.boundingClientRect.width ?? width;
    update();
  });
  observer.observe(box);

  function update() {
    stop();
    giveUp();
    if (!project || !isInView) return;
    if (failedProjects.has(project)) return onFailure();
    const shown = project;
    const plays = isPlaying && (isWanted || !slowProjects.has(project));
    giveUp = drawInTurn(shown, () => {
      if (draw(shown, plays ? time / 1000 : 'resting', width)) return;
      failedProjects.add(shown);
      stop();
      onFailure();
    });
    if (plays) stop = playTogether({ advance, isWanted: () => isWanted, standStill });
    else if (isPlaying) onStandstill(goOn);
  }

  function goOn() {
    isWanted = true;
    update();
  }

  function standStill() {
    if (!project) return;
    slowProjects.add(project);
    if (time > barelyBegun || restingTime(project) > 0) return update();
    // Its first frame, drawn anew, would hold the page once more and show much the same.
    stop();
    onStandstill(goOn);
  }

  function advance(passed: number, mayDraw: boolean) {
    if (!project) return;
    time = (time + passed) % (project.duration * 1000);
    sinceDrawn += passed;
    if (!mayDraw || sinceDrawn < 1000 / Math.min(project.fps, mostFrames) - displayJitter) return;
    sinceDrawn = 0;
    if (draw(project, time / 1000, width)) return;
    // It stands on the frame that could be drawn.
    slowProjects.add(project);
    isWanted = false;
    update();
  }

  return {
    show(next, animate) {
      const goesOn = animate && isPlaying && next.duration === project?.duration && next.fps === project.fps;
      if (!goesOn) {
        // Begun anew, a picture that stands still is the document to the letter.
        draw = createPicture(box, namespace);
        time = 0;
        isWanted = false;
      }
      const isNew = !project;
      project = next;
      isPlaying = animate;
      // Those that come together all look where they are before the first draws, or the page would be laid out anew for each.
      if (isNew) queueMicrotask(update);
      else update();
    },
    close() {
      project = undefined;
      observer.disconnect();
      stop();
      giveUp();
    },
  };
}

/** They stand still until the user plays them. */
const slowProjects = new WeakSet<AnimationProject>();

/** Nobody waits for them a second time. */
const failedProjects = new WeakSet<AnimationProject>();

/** More frames a second than these nobody misses in a small picture. */
const mostFrames = 30;

/** Milliseconds of play after which a picture still looks much like its first frame. */
const barelyBegun = 500;

/** Milliseconds by which a frame of the display may come early. Without them a step at 60 Hz would often last three frames instead of two. */
const displayJitter = 2;

/** Draws frames into the element, which is so wide, and tells whether it could. One that can't be drawn leaves it empty, with a warning in the log. */
function createPicture(
  box: Element,
  namespace: string,
): (project: AnimationProject, time: number | 'resting', width: number) => boolean {
  let view = createSceneView(box, namespace);
  let scene: Scene | undefined;
  return (project, time, width) => {
    try {
      if (project !== scene?.project) {
        // Their own editor shows more, but no page with many of them.
        validateDrawnPoints(project);
        scene = evaluateScene(project);
      }
      const scale = (width / project.width) * devicePixelRatio;
      view.show(scene, time === 'resting' ? restingTime(project) : time, { scale });
      return true;
    } catch (error) {
      console.warn('A project has no preview.', error);
      view = createSceneView(box, namespace);
      box.replaceChildren();
      return false;
    }
  };
}

/** Or right below it, from where a sheet comes in, which shouldn't be empty on its way. */
function isInWindow(element: Element): boolean {
  const { top, right, bottom, left } = element.getBoundingClientRect();
  const isWithin = bottom >= 0 && right >= 0 && top <= 2 * window.innerHeight && left <= window.innerWidth;
  return isWithin && element.checkVisibility();
}
