/*
 * Mounts the home page for a studio with many stored projects and for one with few, and measures
 * until a preview appears. Both studios begin to fill their storage when the module loads, each
 * under a scope of its own; a run waits for that, renders, looks once a frame for the preview and
 * removes the page again.
 */
import { createRoot } from 'react-dom/client';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { browserServices, createStudio } from '#app';
import { createTestRooms } from '#app/testing';
import { App } from '#app/ui';
import type { Comparison } from './Comparison';

export default [
  {
    what: 'show the home page with 500 projects',
    run: openHome(500),
    reference: { what: 'the same with 20', run: openHome(20) },
    goal: 2,
  },
] satisfies Comparison[];

/** Shows the page until its pictures stand. */
function openHome(projectCount: number) {
  const studio = createStudio(browserServices(createTestRooms()));
  // What the studio does by itself isn't measured.
  studio.start = () => () => {};
  const { device } = studio.services;
  const scope = `bench-${projectCount}`;
  studio.store.setState(({ account }) => ({ account: { ...account, scope }, overlays: {} }));
  const filled = (async () => {
    for (let k = 0; k < projectCount; k++) await device.saveLocalProject(drawProject(k), scope);
    // The list is read after the loop has saved the last project, so none is left out.
    studio.store.setState({ projects: await device.listProjectSummaries(scope), areProjectsListed: true });
  })();
  return async () => {
    await filled;
    const place = document.body.appendChild(document.createElement('div'));
    const root = createRoot(place);
    root.render(<App studio={studio} />);
    while (!place.querySelector('.project-preview svg')) await new Promise(requestAnimationFrame);
    // Without unmounting, the next run would add a second page beside this one.
    root.unmount();
    place.remove();
  };
}

function drawProject(index: number): AnimationProject {
  const project = createProject(`Проект ${index}`);
  // The index shifts the stars, so the projects differ: star 3 of project 2 has x 51 and y 65.
  const layers = Array.from({ length: 30 }, (_, k) => createLayer('star', project, { x: 17 * k, y: 13 * (k + index) }));
  return { ...project, layers };
}
