/*
 * Builds a project of three layers, listed from the sky at the back to the star in front. Layer
 * sizes, the star's path and its key times derive from the project's width, height and duration,
 * so they follow whatever `frame` overrides.
 */
import { type AnimationProject, createLayer, createProject, type LayerGradient } from '#animation/document';
import { keys, linearGradient, stop } from './vectorScenes';

const swing = 'ease-in-out';

/** A star that falls and rises before a soft sky: smooth gradients, a soft shadow and sharp edges, all of which exports can spoil. */
export function starInTheEvening(frame: Partial<AnimationProject> = {}): AnimationProject {
  const project = { ...createProject('Звезда'), ...frame };
  const { width, height, duration } = project;
  const sky = createLayer('rectangle', project, {
    width,
    height,
    cornerRadius: 0,
    fillGradient: gradient([width, height], ['#1a2a6c', '#c06c84', '#fdbb2d']),
  });
  const shadow = createLayer('ellipse', project, {
    y: height * 0.9,
    width: width * 0.3,
    height: height * 0.06,
    fill: '#00000055',
  });
  // The star sinks from 30% to 70% of the height by half time and returns while it turns once, so
  // the last pose looks like the first.
  const star = createLayer('star', project, {
    width: width * 0.4,
    height: height * 0.4,
    sides: 5,
    fillGradient: gradient([width * 0.4, height * 0.4], ['#ffe14d', '#ff8a1f']),
    stroke: '#ffffff',
    strokeWidth: 4,
    tracks: {
      y: keys([0, height * 0.3, swing], [duration / 2, height * 0.7, swing], [duration, height * 0.3]),
      rotation: keys([0, 0, swing], [duration, 360]),
    },
  });
  return { ...project, layers: [sky, shadow, star] };
}

/**
 * Runs from corner to corner around the layer's middle. Three colours get the offsets 0, 0.5 and
 * 1; at least two are needed, as one would divide zero by zero.
 */
function gradient([width, height]: [number, number], colors: string[]): LayerGradient {
  const coordinates = [-width / 2, -height / 2, width / 2, height / 2];
  const stops = colors.map((color, k) => stop(k / (colors.length - 1), color));
  return linearGradient({ coordinates, width, height, stops });
}
