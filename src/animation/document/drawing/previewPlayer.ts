import type { AnimationProject } from '../project/AnimationProject';
import { evaluateScene, type Scene } from './evaluateScene';
import { restingTime } from './restingTime';
import { createSceneView } from './sceneView';

/** Shows projects in an element of the page, and does nothing while nobody can see it. */
export interface PreviewPlayer {
  /** Plays the project in a loop, or shows the frame that stands for it. */
  show(project: AnimationProject, isPlaying: boolean): void;
  close(): void;
}

/** Makes the player of one element. All ids in its pictures begin with `namespace`. */
export function createPreviewPlayer(box: Element, namespace: string): PreviewPlayer {
  let draw = createPicture(box, namespace);
  let project: AnimationProject | undefined;
  let isPlaying = false;
  let time = 0;
  let started: number | undefined;
  let drawn = Number.NEGATIVE_INFINITY;
  let slowFrames = 0;
  let request = 0;

  let isInView = isInWindow(box);
  const observer = new IntersectionObserver((changes) => {
    isInView = changes.at(-1)?.isIntersecting ?? false;
    update();
  });
  observer.observe(box);

  function update() {
    cancelAnimationFrame(request);
    if (!project || !isInView) return;
    const plays = isPlaying && !heldPage.has(project);
    draw(project, plays ? time : 'resting');
    if (plays) request = requestAnimationFrame(play);
  }

  function play(now: number) {
    request = requestAnimationFrame(play);
    if (!project || document.hidden || now - drawn < 1000 / Math.min(project.fps, mostFrames) - displayJitter) return;
    started ??= now;
    slowFrames = now - drawn > longestFrame ? slowFrames + 1 : 0;
    drawn = now;
    if (slowFrames > fewSlowFrames) {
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
      }
      project = next;
      isPlaying = animate;
      update();
    },
    close() {
      observer.disconnect();
      cancelAnimationFrame(request);
    },
  };
}

/** Works whose frames took the page so long that they stand still from then on. No check knows beforehand all that is slow to draw. */
const heldPage = new WeakSet<AnimationProject>();

/** Milliseconds. */
const longestFrame = 400;

/** A page that is busy with something else may miss so many in a row. */
const fewSlowFrames = 3;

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
