/*
 * Renders project previews in a browser page and reads the markup of the svg that they leave in
 * their container. The shared project holds one star whose x changes over time, so a changed
 * picture means that a preview plays, and `translate(100 256)` marks the frame at time 0. A
 * picture may come some frames after the render, hence the polling. Slowness is made in two ways:
 * by projects that are heavy themselves, and by `hold`, which blocks the page's thread while the
 * project stays light.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { createCompositionInstanceLayer } from '../compositions/compositionInstance';
import { createComposition } from '../compositions/createComposition';
import { setKeyframe } from '../keyframes/setKeyframe';
import type { AnimationProject, Layer, LayerGradient } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { ProjectPreview } from './ProjectPreview';
import { projectToSvg } from './sceneToSvgDocument';

const empty = createProject();
const star = setKeyframe(setKeyframe(createLayer('star', empty), 'x', 0, 100), 'x', 3, 400);
const project: AnimationProject = { ...empty, layers: [star] };

/** The size of the one that stands for a picture. */
const icon = 'width="36"';

/** Drawn at once, or a few frames later where the page has just been busy. */
const pictureIn = (container: Element) => container.querySelector('svg')?.outerHTML ?? '';

test('a preview stands on its first frame unless it is animated', async () => {
  const { container, rerender } = await render(<ProjectPreview project={project} />);
  await expect.poll(() => pictureIn(container)).toContain('translate(100 256)');
  const still = pictureIn(container);
  await rerender(<ProjectPreview project={project} animate />);
  await vi.waitFor(() => expect(pictureIn(container)).not.toBe(still));
  // Without `animate` the markup has to match the earlier still to the letter, so any ids written
  // into the svg must stay the same from one drawing to the next.
  await rerender(<ProjectPreview project={project} />);
  await expect.poll(() => pictureIn(container)).toBe(still);
});

// Each case leaves nothing to see at time 0: no opacity, no width, a layer that begins only at 1
// s, or an x of -500 that puts it left of the picture.
test.each<[text: string, layer: Layer]>([
  ['a layer that fades in', setKeyframe(setKeyframe(star, 'opacity', 0, 0), 'opacity', 1, 100)],
  ['a layer that grows', setKeyframe(setKeyframe(star, 'scaleX', 0, 0), 'scaleX', 1, 1)],
  ['a layer that comes later', { ...star, inPoint: 1 }],
  ['a layer that comes from outside', setKeyframe(star, 'x', 0, -500)],
])('a project that begins with %s stands on its middle frame', async (_, layer) => {
  const { container } = await render(<ProjectPreview project={{ ...project, layers: [layer] }} />);
  // The star's place at 1.5 s, halfway between its keyframes at 0 and 3 s, is read from the same
  // project drawn directly, so the test needs no numbers of its own for each case.
  const [place] = projectToSvg({ ...project, layers: [layer] }, 1.5).match(/translate[^"]+/) ?? [];
  await expect.poll(() => pictureIn(container)).toContain(place);
});

test('a project that can not be drawn has an icon in its place and harms no other', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The layer names a composition that the project doesn't have, so preparing the scene fails
  // whatever the time.
  const broken = { ...project, layers: [{ ...star, compositionId: 'nowhere' }] };
  const { container, rerender } = await render(<ProjectPreview project={broken} animate className="card" />);
  await expect.poll(() => warn).toHaveBeenCalledTimes(1);
  await expect.poll(() => pictureIn(container)).toContain(icon);
  expect(container.querySelectorAll('.project-preview.card svg')).toHaveLength(1);
  // The component stays mounted and remembers the failed project by identity, so another project
  // object gets a new attempt.
  await rerender(<ProjectPreview project={project} />);
  await expect.poll(() => pictureIn(container)).toContain('translate(100 256)');
});

/** Lines across each other, a hundred times. */
const scribbles = (fields: Partial<Layer>): AnimationProject => {
  // Both steps are large against the box of 500: the points run (0, 0), (379, 211), (258, 422),
  // (137, 133), so that nearly each line crosses many others. They repeat after 500 points, and
  // 1300 go over the same lines more than twice.
  const points = Array.from({ length: 1300 }, (_, k) => ({ x: (k * 379) % 500, y: (k * 211) % 500 }));
  const layers = [createLayer('path', empty, { points, width: 500, height: 500, fill: 'none', ...fields })];
  const drawing = { ...createComposition(empty, 'Рисунок'), layers };
  // Offsets of 0, 0.02, 0.04 up to 1.98 seconds show each copy at another moment, so corners that
  // change over time have a different radius in each and one rounded outline can't serve them all.
  const copies = Array.from({ length: 100 }, (_, k) => ({
    ...createCompositionInstanceLayer(empty, drawing),
    sourceTime: { offset: k / 50, rate: 1, repeat: 'loop' as const },
  }));
  return { ...empty, compositions: [drawing], layers: copies };
};

test.each<[what: string, project: AnimationProject]>([
  [
    'rounding of moving corners',
    scribbles({ tracks: setKeyframe(setKeyframe(star, 'cornerRadius', 0, 1), 'cornerRadius', 3, 90).tracks }),
  ],
  ['painting', scribbles({ strokeWidth: 4 })],
])('a project whose %s would hold the page has an icon in its place, at once the next time', async (_, heavy) => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The key makes the second visit a new component without the state of the first, while `heavy`
  // remains the same object. What is known about it must therefore be kept outside the component.
  for (const visit of [1, 2]) {
    const { container, unmount } = await render(<ProjectPreview key={visit} project={heavy} />);
    await expect.poll(() => pictureIn(container), { timeout: 20_000 }).toContain(icon);
    expect(container.querySelectorAll('svg')).toHaveLength(1);
    await unmount();
  }
  // One warning for two visits: the second shows the icon without failing anew.
  expect(warn).toHaveBeenCalledTimes(1);
});

test('a preview out of sight costs nothing', async () => {
  // The spy only listens; frames are still delivered, which the playing further down needs.
  const requestFrame = vi.spyOn(window, 'requestAnimationFrame');
  const { container } = await render(
    <div style={{ height: 300, overflow: 'auto' }}>
      <div style={{ height: 5000 }} />
      <ProjectPreview project={project} animate />
    </div>,
  );
  await pause();
  expect(requestFrame).not.toHaveBeenCalled();
  expect(container.querySelector('svg')).toBeNull();

  const list = container.firstElementChild;
  list?.scrollTo(0, 5000);
  await vi.waitFor(() => expect(pictureIn(container)).not.toBe(''));
  const first = pictureIn(container);
  await vi.waitFor(() => expect(pictureIn(container)).not.toBe(first));

  list?.scrollTo(0, 0);
  // A frame may still be under way just after scrolling back, so the check is repeated, with the
  // calls cleared each time, until a whole pause passes without a request. The last picture stays
  // in place meanwhile.
  await vi.waitFor(async () => {
    requestFrame.mockClear();
    const last = pictureIn(container);
    await pause();
    expect(requestFrame).not.toHaveBeenCalled();
    expect(pictureIn(container)).toBe(last);
  }, 10_000);
});

test('pictures that take long to draw come one after another, and the page goes on between them', async () => {
  const stops = Array.from({ length: 100 }, (_, k) => ({ offset: k / 100, color: '#ff0000', opacity: 1 }));
  const fillGradient: LayerGradient = {
    type: 'linear',
    coordinates: [0, 0, 1, 1],
    matrix: [1, 0, 0, 1, 0, 0],
    width: 100,
    height: 100,
    spread: 'pad',
    stops,
  };
  // Fifty stars with a hundred stops each make 5000 stops for one picture. Each card below gets
  // its own copy of the project, so a time remembered for one object says nothing about the next.
  const heavy = { ...project, layers: Array.from({ length: 50 }, () => createLayer('star', empty, { fillGradient })) };
  const { container } = await render(
    <div style={{ display: 'flex' }}>
      {[1, 2, 3, 4, 5, 6].map((card) => (
        <div key={card} style={{ width: 50, height: 50 }}>
          <ProjectPreview project={{ ...heavy }} />
        </div>
      ))}
    </div>,
  );
  const drawn: number[] = [];
  // A busy machine shows many frames before the next picture has its turn.
  const end = performance.now() + 60_000;
  while (drawn.at(-1) !== 6 && performance.now() < end) {
    drawn.push(container.querySelectorAll('svg').length);
    await new Promise(requestAnimationFrame);
  }
  expect(drawn.at(-1)).toBe(6);
  // Going from no picture straight to six would give two different counts. A third one, as in 0,
  // 2, 6, proves that the page showed a frame while some pictures still waited.
  expect(new Set(drawn).size).toBeGreaterThan(2);
});

test('previews that hold the page stand still together, say so, and one plays again when the user wants it', async () => {
  const goOns: (() => void)[] = [];
  const { container } = await render(
    [1, 2, 3].map((card) => (
      <ProjectPreview key={card} project={{ ...project }} animate onStandstill={(goOn) => goOns.push(goOn)} />
    )),
  );
  let slowFrames = 0;
  // The observer is called after a batch of changes to the previews, so the page is held up by
  // their own drawing and not by something beside it.
  const slowness = new MutationObserver(() => {
    slowFrames++;
    hold(250);
  });
  onTestFinished(() => slowness.disconnect());
  slowness.observe(container, { subtree: true, childList: true, attributes: true });
  await vi.waitFor(() => expect(goOns.length).toBe(3));
  // All three must give up after a few slow frames in total, not after a few each.
  expect(slowFrames).toBeLessThan(6);
  const still = container.innerHTML;
  // None went back to its first frame, which would hold the page again.
  expect(still).not.toContain('translate(100 256)');
  await pause();
  expect(container.innerHTML).toBe(still);
  slowFrames = 0;
  // Only the first preview is told to go on. Passing six slow frames takes it beyond the limit
  // checked above, so the same slowness no longer stops it.
  goOns[0]();
  // However slow it stays.
  await vi.waitFor(() => expect(slowFrames).toBeGreaterThan(6), 20_000);
  slowness.disconnect();
  expect(container.innerHTML).not.toBe(still);
});

test('a preview waits while the page is busy with something else, and goes on when it is done', async () => {
  const onStandstill = vi.fn();
  const { container } = await render(<ProjectPreview project={{ ...project }} animate onStandstill={onStandstill} />);
  // The time is lost between frames in the test's own loop, at least 1.6 seconds in all, and not
  // through drawing. Such a delay must not count against the preview.
  for (let frame = 0; frame < 8; frame++) {
    await new Promise(requestAnimationFrame);
    hold(200);
  }
  const waiting = pictureIn(container);
  await vi.waitFor(() => expect(pictureIn(container)).not.toBe(waiting));
  expect(onStandstill).not.toHaveBeenCalled();
});

/**
 * Keeps the thread busy on purpose; waiting for a timer would leave the page free to draw.
 */
function hold(milliseconds: number): void {
  const end = performance.now() + milliseconds;
  while (performance.now() < end);
}

const pause = () => new Promise((resolve) => setTimeout(resolve, 100));
