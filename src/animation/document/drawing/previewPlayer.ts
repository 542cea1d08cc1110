import { validateDrawnPoints } from '../checks/validateDrawnPoints';
import type { AnimationProject } from '../project/AnimationProject';
import { drawInTurn } from './drawInTurn';
import { evaluateScene, type Scene } from './evaluateScene';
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

/** Makes the player of one element. All ids in its pictures begin with `namespace`. */
export function createPreviewPlayer(
  box: Element,
  namespace: string,
  onStandstill: OnStandstill = () => {},
): PreviewPlayer {
  let draw = createPicture(box, namespace);
  let project: AnimationProject | undefined;
  let isPlaying = false;
  let time = 0;
  let started: number | undefined;
  let drawn = 0;
  /** Milliseconds for which slow frames held the page of late. */
  let held = 0;
  let request = 0;
  let giveUp = () => {};

  let isInView = isInWindow(box);
  const observer = new IntersectionObserver((changes) => {
    isInView = changes.at(-1)?.isIntersecting ?? false;
    update();
  });
  observer.observe(box);

  function update() {
    cancelAnimationFrame(request);
    giveUp();
    drawn = performance.now();
    if (!project || !isInView) return;
    const shown = project;
    const plays = isPlaying && !heldPage.has(project);
    giveUp = drawInTurn(shown, () => draw(shown, plays ? time : 'resting'));
    if (plays) request = requestAnimationFrame(play);
    else if (isPlaying) onStandstill(goOn);
  }

  function goOn() {
    if (project) heldPage.delete(project);
    update();
  }

  function play(now: number) {
    request = requestAnimationFrame(play);
    const taken = now - drawn;
    if (!project || document.hidden || taken < 1000 / Math.min(project.fps, mostFrames) - displayJitter) return;
    started ??= now;
    drawn = now;
    if (taken > longestFrame) held += Math.min(taken, longestInterruption);
    else held = Math.max(0, held - taken * forgiven);
    if (held > longestHold) {
      held = 0;
      heldPage.add(project);
      update();
      return;
    }
    time = ((now - started) / 1000) % project.duration;
    draw(project, time);
  }

  return {
    show(next, animate) {
      const goesOn = animate && isPlaying && next.duration === project?.duration && next.fps === project.fps;
      if (!goesOn) {
        // Begun anew, a picture that stands still is the document to the letter.
        draw = createPicture(box, namespace);
        time = 0;
        started = undefined;
        held = 0;
      }
      project = next;
      isPlaying = animate;
      update();
    },
    close() {
      observer.disconnect();
      cancelAnimationFrame(request);
      giveUp();
    },
  };
}

/** Works whose frames took the page so long that they stand still until the user plays them. No check knows beforehand all that is slow to draw. */
const heldPage = new WeakSet<AnimationProject>();

/** Milliseconds, like the next two. */
const longestFrame = 180;

/** Slow frames may take so long together, also with quick ones between them. */
const longestHold = 1500;

/** However long a single frame takes, the page may have been busy with something else. */
const longestInterruption = 900;

/** How much of the time of quick frames makes up for slow ones. */
const forgiven = 0.1;

/** More frames a second than these nobody misses in a small picture. */
const mostFrames = 30;

/** Milliseconds by which a frame of the display may come early. Without them a step at 60 Hz would often last three frames instead of two. */
const displayJitter = 2;

/** Draws frames into the element. A project that can't be drawn leaves it empty, with a warning in the log. */
function createPicture(box: Element, namespace: string): (project: AnimationProject, time: number | 'resting') => void {
  let view = createSceneView(box, namespace);
  let current: AnimationProject | undefined;
  let scene: Scene | undefined;
  return (project, time) => {
    try {
      if (project !== current) {
        current = project;
        scene = undefined;
        // Their own editor shows more, but no page with many of them.
        validateDrawnPoints(project);
        scene = evaluateScene(project);
      }
      if (scene) view.show(scene, time === 'resting' ? restingTime(project) : time);
    } catch (error) {
      console.warn('A project has no preview.', error);
      scene = undefined;
      view = createSceneView(box, namespace);
      box.replaceChildren();
    }
  };
}

function isInWindow(element: Element): boolean {
  const { top, right, bottom, left } = element.getBoundingClientRect();
  const isWithin = bottom >= 0 && right >= 0 && top <= window.innerHeight && left <= window.innerWidth;
  return isWithin && element.checkVisibility();
}
