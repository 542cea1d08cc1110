/*
 * Drives the whole panel in a browser, with mouse and touch input sent through the DevTools
 * protocol and keys through `userEvent`. The tests render the panel around `owner`, which is made
 * anew before each of them, act as a user would, and read the result from its store, from the page
 * or from spies put in place of an operation. Expected numbers rest on two scales: 200 pixels are
 * a second and a second has 60 frames, so 50 pixels are 15 frames. Results that settle later are
 * polled.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createLayer, setKeyframe } from '#animation/document';
import { createTimelineOwner, timelineProject } from '../testing/timelineOwner';
import { TimelinePanel } from './TimelinePanel';

let owner: ReturnType<typeof createTimelineOwner>;

/**
 * The size is fixed because distances in the tests count on it: at this width the tracks show 200
 * pixels for a second.
 */
function Owner() {
  return (
    <div style={{ width: 976, height: 400 }}>
      <TimelinePanel owner={owner.owner} />
    </div>
  );
}

beforeEach(async () => {
  await page.viewport(1000, 600);
  owner = createTimelineOwner();
});

function diamond(id: string): Element {
  // Ids may occur in several layers. The first match in the page is taken, so a test must see to
  // it that the wanted key comes first.
  const key = document.querySelector(`[data-key-id="${id}"]`);
  if (!key) throw new Error(`The key ${id} is not in the page.`);
  return key;
}

/** A place of the page as the browser's input has it. The tests run in a frame that may be scaled down. */
function spot(x: number, y: number) {
  // Without a frame around the page the scale is 1. In a frame at 100 that is shown at half size,
  // x 40 becomes 100 + 40 × 0.5 = 120.
  const frame = window.frameElement?.getBoundingClientRect() ?? { left: 0, top: 0, width: innerWidth };
  const scale = frame.width / innerWidth;
  return { x: frame.left + x * scale, y: frame.top + y * scale };
}

/** The real mouse, in pixels of the page. */
async function mouse(type: 'mousePressed' | 'mouseMoved' | 'mouseReleased', x: number, y: number, modifiers = 0) {
  // `buttons` tells which are held down after the event, so a move counts as a drag and a release
  // leaves none.
  const buttons = type === 'mouseReleased' ? 0 : 1;
  const event = { type, ...spot(x, y), modifiers, button: 'left', buttons, clickCount: 1 } as const;
  await cdp().send('Input.dispatchMouseEvent', event);
}

/** One finger comes down, rests there for a while, goes to the right and is lifted, as slowly as fingers are. */
async function slideFinger(x: number, y: number, distance = 0, rest = 0) {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    cdp().send('Input.dispatchTouchEvent', { type, touchPoints });
  // The browser decides by the frame that it has shown last whether a slide scrolls the page.
  await wait(100);
  await touch('touchStart', spot(x, y));
  await wait(rest);
  // A distance of 50 goes by way of 10, 30 and 50 pixels. Without one no move is sent, which makes
  // it a tap, or a long press if the finger rests.
  for (const part of distance ? [0.2, 0.6, 1] : []) {
    await wait(20);
    await touch('touchMove', spot(x + distance * part, y));
  }
  // Fingers that lift while they move fling the page, and Chromium takes the next tap for the one that stops it.
  if (distance) await wait(120);
  await touch('touchEnd');
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Drags a key by some pixels, of which 200 are a second; lets go of it unless told otherwise. */
async function drag(id: string, distance: number, { modifiers = 0, isHeld = false } = {}) {
  const { left, top, width, height } = diamond(id).getBoundingClientRect();
  const [x, y] = [left + width / 2, top + height / 2];
  await mouse('mousePressed', x, y, modifiers);
  // The pointer also goes 20 pixels down, which must not matter, as only the way sideways counts
  // as time.
  for (const part of [0.3, 1]) await mouse('mouseMoved', x + distance * part, y + 20, modifiers);
  if (!isHeld) await mouse('mouseReleased', x + distance, y + 20, modifiers);
}

/**
 * The bit for Alt in the modifiers of the DevTools protocol.
 */
const alt = 1;

test('the mouse drags one key, several, or copies of them, and Escape puts them back', async () => {
  await render(<Owner />);
  await drag('x1', 50);
  // 50 pixels are 0.25 s or 15 frames, so `x1` goes from 60 to 75, and the time goes with it to
  // 1.25 s.
  expect(owner.framesOf('a', 'x')).toEqual([30, 75, 120]);
  expect(owner.store.getState()).toMatchObject({ time: 1.25, selectedKeys: [{ id: 'x1' }] });

  // The first letter of an id is its property here: `x1` lies in `x` and `y1` in `y`. Dragging one
  // of the two then moves both by 15 frames.
  owner.store.setState({ selectedKeys: ['x1', 'y1'].map((id) => ({ layerId: 'a', property: id[0] as 'x', id })) });
  await drag('x1', -50);
  expect([owner.framesOf('a', 'x'), owner.framesOf('a', 'y')]).toEqual([
    [30, 60, 120],
    [30, 45, 150],
  ]);

  // With Alt the key at 120 stays, and its copy lands 0.5 s later, at 150.
  await drag('x2', 100, { modifiers: alt });
  expect(owner.framesOf('a', 'x')).toEqual([30, 60, 120, 150]);

  await drag('y2', -50, { isHeld: true });
  expect(owner.framesOf('a', 'y')).toEqual([30, 45, 135]);
  // The button is still down. Escape undoes the drag, and the time is that of the key at 150
  // again, 2.5 s. The release that follows must not move the key once more.
  await userEvent.keyboard('{Escape}');
  expect(owner.framesOf('a', 'y')).toEqual([30, 45, 150]);
  expect(owner.store.getState().time).toBe(2.5);
  await mouse('mouseReleased', 500, 300);
  expect(owner.framesOf('a', 'y')).toEqual([30, 45, 150]);
});

test('a key close to the chosen one is the one that a press takes, although the chosen one is drawn over it', async () => {
  const { project } = owner.store.getState();
  const close = (time: number, id: string) => ({ id, time, value: 0, easing: 'linear' as const });
  const [a, ...others] = project.layers;
  // `x0` and `x1` lie 0.05 s apart, which is only 10 pixels. The drag has to take `x1` from 1.05
  // to 1.3 s, frame 78, and leave `x0` at 60.
  const layers = [{ ...a, tracks: { x: [close(1, 'x0'), close(1.05, 'x1'), close(2, 'x2')] } }, ...others];
  owner.store.setState({ project: { ...project, layers }, selectedKeys: [{ layerId: 'a', property: 'x', id: 'x0' }] });
  await render(<Owner />);
  await drag('x1', 50);
  expect(owner.framesOf('a', 'x')).toEqual([60, 78, 120]);
});

test.each(['Открыть слой b', 'Время слоя · b'])(
  'with Shift a click on "%s" adds the layer to the selected one',
  async (name) => {
    const screen = await render(<Owner />);
    const button = screen.getByRole('button', { name, exact: true });
    await button.click({ modifiers: ['Shift'] });
    // The layer that was selected before comes first in the choice; the second click takes `b` out
    // again and leaves the choice open with `a`.
    expect(owner.store.getState().layerSelection).toEqual(['a', 'b']);
    await button.click({ modifiers: ['Shift'] });
    expect(owner.store.getState().layerSelection).toEqual(['a']);
  },
);

test('a key passes others on its way, and is let go where its own line is out of view', async () => {
  await render(<Owner />);
  // 250 pixels are 75 frames: `x1` goes from 60 to 135, past `x2` at 120.
  await drag('x1', 250);
  expect(owner.framesOf('a', 'x')).toEqual([30, 120, 135]);
  const area = document.querySelector('[aria-label="Прокрутка временной шкалы"]') as HTMLElement;
  await drag('x2', -50, { isHeld: true });
  // Scrolling takes the line out of view in mid-drag. The drag has to survive that and keep its
  // last move, 15 frames back to 105, wherever the button is released.
  area.scrollTop = 400;
  await mouse('mouseReleased', 500, 300);
  expect(owner.framesOf('a', 'x')).toEqual([30, 105, 135]);
});

test('a key of another layer is dragged where it is, although that layer gets selected', async () => {
  const screen = await render(<Owner />);
  await screen.getByRole('button', { name: 'Свойства · b' }).click();
  const area = document.querySelector('[aria-label="Прокрутка временной шкалы"]') as HTMLElement;
  area.scrollTop = 80;
  await expect.poll(() => document.querySelectorAll('[data-key-id="x1"]').length).toBeGreaterThan(0);
  // Both layers have a key `x1`; the expected frames of `b` show that its key is the first in the
  // page. The scroll position must stay at 80 too, or selecting `b` would pull the row away from
  // under the pointer.
  await drag('x1', 50);
  expect([owner.framesOf('b', 'x'), area.scrollTop]).toEqual([[30, 75, 120], 80]);
});

test('a property stays in view while the timeline gets lower, as it does when the dock shows curves', async () => {
  const at = (height: number) => (
    <div style={{ width: 360, height }}>
      <TimelinePanel owner={owner.owner} />
    </div>
  );
  const screen = await render(at(300));
  const area = document.querySelector('[aria-label="Прокрутка временной шкалы"]') as HTMLElement;
  area.scrollTop = 160;
  const { clientHeight } = area;
  await screen.rerender(at(280));
  await expect.poll(() => area.clientHeight).toBeLessThan(clientHeight);
  // A late correction of the scroll position would be wrong as well, so the test waits a little
  // after the new height has arrived.
  await wait(100);
  expect(area.scrollTop).toBe(160);
});

test('whoever keys or types a property of another layer works on that layer from then on', async () => {
  const screen = await render(<Owner />);
  await screen.getByRole('button', { name: 'Свойства · b' }).click();
  await screen.getByRole('button', { name: 'Добавить ключ: b, Позиция Y' }).click();
  expect(owner.store.getState().selected).toBe('b');
  // Selects `a` again, so that the second check can't pass on what the first action left behind.
  owner.store.setState({ selected: 'a' });
  await screen.getByRole('spinbutton', { name: 'Таймлайн: b, Позиция X' }).fill('45');
  await userEvent.keyboard('{Enter}');
  expect(owner.store.getState().selected).toBe('b');
});

test('the other property of a pair is chosen without a keyboard that covers the tracks', async () => {
  const screen = await render(<Owner />);
  await screen.getByRole('button', { name: 'Позиция X', exact: true }).dblClick();
  await screen.getByRole('button', { name: 'Выбрать свойство: a, Позиция Y' }).click();
  await expect.poll(() => document.querySelector('[data-key-id="y1"]')).not.toBeNull();
  // A focused input would bring up the keyboard on a touch screen; a button doesn't.
  expect(document.activeElement?.tagName).toBe('BUTTON');
});

test('where somebody else is in time, a line in their colour goes down the tracks', async () => {
  // Frame 60 is one second, where `x1` lies, so the line and the key should meet.
  const other = { id: 'o', userId: 'o', name: 'Ada', color: 'rgb(1, 2, 3)', compositionId: null, frame: 60 };
  const collaboration = { compositionId: null, comments: [], followView: null, onJump() {}, onComment() {} };
  owner.store.setState({
    collaboration: { ...collaboration, participants: [{ ...other, selectedLayerId: null }], onViewChange() {} },
  });
  await render(<Owner />);
  const line = document.querySelector('[data-lines] > [style*="rgb(1, 2, 3)"]')?.getBoundingClientRect();
  const key = diamond('x1').getBoundingClientRect();
  // A precision of -1 allows a difference of less than 5 pixels.
  expect(line?.left).toBeCloseTo(key.left + key.width / 2, -1);
  expect(line?.height).toBeGreaterThan(200);
});

test('a layer that is held to choose several stays under the pointer, although an open one lies above it', async () => {
  owner.store.setState({ selected: 'locked' });
  const screen = await render(<Owner />);
  const area = document.querySelector('[aria-label="Прокрутка временной шкалы"]') as HTMLElement;
  area.scrollTop = 400;
  const row = screen.getByRole('button', { name: 'Открыть слой b' });
  await expect.element(row).toBeInTheDocument();
  const { left, top } = row.element().getBoundingClientRect();
  // The button stays down while the poll waits, so the choice comes from the hold and not from a
  // click.
  await mouse('mousePressed', left + 20, top + 5);
  await expect.poll(() => owner.store.getState().layerSelection).toEqual(['b']);
  expect(row.element().getBoundingClientRect().top).toBe(top);
  await mouse('mouseReleased', left + 20, top + 5);
  expect(owner.store.getState().layerSelection).toEqual(['b']);
});

test('a finger on a layer’s bar drags the tracks, and layers only once they are chosen together', async () => {
  const onDragLayerTime = vi.fn();
  owner.store.setState({ selected: null });
  await render(
    <div style={{ width: 976, height: 400 }}>
      <TimelinePanel owner={{ ...owner.owner, onDragLayerTime }} />
    </div>,
  );
  const slideBar = async () => {
    const bar = page.getByRole('button', { name: 'Время слоя · b' }).element().getBoundingClientRect();
    await slideFinger(bar.left + 300, bar.top + bar.height / 2, 50);
  };
  await slideBar();
  expect(onDragLayerTime).not.toHaveBeenCalled();
  owner.store.setState({ layerSelection: ['a', 'b'] });
  await slideBar();
  // 50 pixels to the right are 0.25 s. The operation is a spy that moves nothing, and its last
  // call must be the final one, for the whole bar.
  await expect.poll(() => onDragLayerTime.mock.lastCall).toEqual(['b', 'whole', 0.25, true]);
  expect(owner.store.getState().layerSelection).toEqual(['a', 'b']);
});

test('a finger that rests on a layer’s bar chooses the layer once it is lifted there, and may still go through time', async () => {
  const onDragLayerTime = vi.fn();
  owner.store.setState({ selected: null });
  await render(
    <div style={{ width: 976, height: 400 }}>
      <TimelinePanel owner={{ ...owner.owner, onDragLayerTime }} />
    </div>,
  );
  const restOn = async (name: string, distance?: number) => {
    const bar = page
      .getByRole('button', { name: `Время слоя · ${name}` })
      .element()
      .getBoundingClientRect();
    // The finger rests for 400 ms before it moves or is lifted, long enough to count as a hold.
    await slideFinger(bar.left + 300, bar.top + bar.height / 2, distance, 400);
  };
  // After the rest, a slide to the left pulls later times to the playhead, so the time grows and
  // no layer is chosen.
  await restOn('b', -50);
  await expect.poll(() => owner.store.getState().time).toBeGreaterThan(0);
  expect(owner.store.getState().layerSelection).toBeNull();
  await restOn('b');
  await expect.poll(() => owner.store.getState().layerSelection).toEqual(['b']);
  await restOn('a');
  await expect.poll(() => owner.store.getState().layerSelection).toEqual(['b', 'a']);
  expect(onDragLayerTime).not.toHaveBeenCalled();
});

test('two fingers that come down on the bars of chosen layers zoom, and leave the layers where they are', async () => {
  const onDragLayerTime = vi.fn();
  const onCancelMoveKeys = vi.fn();
  owner.store.setState({ selected: null, layerSelection: ['a', 'b'] });
  await render(
    <div style={{ width: 976, height: 400 }}>
      <TimelinePanel owner={{ ...owner.owner, onDragLayerTime, onCancelMoveKeys }} />
    </div>,
  );
  const bar = page.getByRole('button', { name: 'Время слоя · b' }).element();
  const { left, top, width, height } = bar.getBoundingClientRect();
  const y = top + height / 2;
  // The index serves as the touch id, so that the browser can tell which finger goes where between
  // events.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...xs: number[]) =>
    cdp().send('Input.dispatchTouchEvent', { type, touchPoints: xs.map((x, id) => ({ ...spot(x, y), id })) });
  await wait(100);
  await touch('touchStart', left + 200);
  await touch('touchMove', left + 210);
  await expect.poll(() => onDragLayerTime.mock.calls.length).toBeGreaterThan(0);
  // The first finger has already begun to drag a layer; the second must cancel that once and turn
  // the gesture into a zoom. The gap grows from 90 to 250 pixels, about 2.8 times, and the bar has
  // to become more than 1.5 times as wide.
  await touch('touchStart', left + 210, left + 300);
  await touch('touchMove', left + 150, left + 400);
  await wait(50);
  await touch('touchEnd');
  await expect.poll(() => bar.getBoundingClientRect().width).toBeGreaterThan(width * 1.5);
  expect(onCancelMoveKeys).toHaveBeenCalledOnce();
  expect(onDragLayerTime.mock.calls.some(([, , , isFinal]) => isFinal)).toBe(false);
});

test('a finger that has chosen a key drags the tracks next', async () => {
  await render(<Owner />);
  const { left, top } = diamond('x1').getBoundingClientRect();
  await slideFinger(left + 5, top + 5);
  await expect.poll(() => owner.store.getState().selectedKeys).toMatchObject([{ id: 'x1' }]);
  // The tap has moved the time to `x1` at 1 s. Pulling the tracks 60 pixels to the right goes back
  // 0.3 s, to 0.7.
  await slideFinger(800, top + 5, 60);
  await expect.poll(() => owner.store.getState().time).toBeCloseTo(0.7);
});

test('a tap on the current time leaves it, and a drag moves on from there', async () => {
  owner.store.setState({ time: 1 });
  const screen = await render(<Owner />);
  const { left, top, width } = screen.getByRole('slider', { name: 'Текущий кадр' }).element().getBoundingClientRect();
  await slideFinger(left + 2, top + 5);
  await wait(100);
  expect(owner.store.getState().time).toBe(1);
  // A third of the slider stands for one second, so the drag goes from 1 to 2, although it starts
  // at the same point as the tap.
  await slideFinger(left + 2, top + 5, width / 3);
  await expect.poll(() => owner.store.getState().time).toBeCloseTo(2);
});

test('a key that a finger chooses on another layer stays in view, above the dock that turns to its property', async () => {
  const rotation = { id: 'r', time: 1, value: 0, easing: 'linear' } as const;
  const { layers, ...project } = timelineProject();
  const turned = layers.map((layer) => ({ ...layer, tracks: { rotation: [rotation] } }));
  owner = createTimelineOwner({ ...project, layers: turned });
  owner.store.setState({ keyframeMode: 'alight', selected: null });
  const screen = await render(
    <div style={{ width: 374, height: 280 }}>
      <TimelinePanel owner={owner.owner} />
    </div>,
  );
  await screen.getByRole('button', { name: 'Свойства · b' }).click();
  const area = document.querySelector('[aria-label="Прокрутка временной шкалы"]') as HTMLElement;
  const place = () => diamond('r').getBoundingClientRect();
  await expect.poll(() => document.querySelector('[data-key-id="r"]')).not.toBeNull();
  // Scrolls until the key ends 4 pixels above the lower edge of the area, close to where the dock
  // would cover it.
  area.scrollTop += place().bottom - area.getBoundingClientRect().bottom + 4;
  const { left, top, width, height } = place();
  await slideFinger(left + width / 2, top + height / 2);
  const tab = screen.getByRole('tab', { name: 'Поворот' });
  await expect.element(tab).toHaveAttribute('aria-selected', 'true');
  await expect.poll(() => place().bottom).toBeLessThanOrEqual(tab.element().getBoundingClientRect().top);
  expect(place().top).toBeGreaterThan(area.getBoundingClientRect().top);
});

test.each(['mouse', 'finger'])(
  'a press of a %s counts that gives a key to a value which was typed elsewhere',
  async (pointer) => {
    const { layers, ...project } = timelineProject();
    const [keyed] = layers.map((layer) => setKeyframe(layer, 'anchorY', 0, 10, 'linear'));
    const selectedKeys = [{ layerId: 'a', property: 'anchorY', id: keyed.tracks.anchorY?.[0].id ?? '' }] as const;
    owner = createTimelineOwner({ ...project, layers: [keyed] });
    const onToggleKey = vi.fn();
    const screen = await render(
      <div style={{ width: 976, height: 400 }}>
        <TimelinePanel owner={{ ...owner.owner, onToggleKey }} />
      </div>,
    );
    const button = screen.getByRole('button', { name: 'Добавить ключ: a, Позиция X' }).element();
    const { left, top, width, height } = button.getBoundingClientRect();
    const [x, y] = [left + width / 2, top + height / 2];
    // The editor leaves the field as soon as something else is pressed.
    addEventListener('pointerdown', () => owner.store.setState({ selectedKeys }), { once: true });
    // Listens before the press, so that the click can't be missed. The selection changes between
    // press and release, and if that moved or replaced the button, its click would be lost.
    const click = new Promise((resolve) => addEventListener('click', resolve, { once: true }));
    if (pointer === 'finger') await slideFinger(x, y);
    else for (const type of ['mousePressed', 'mouseReleased'] as const) await mouse(type, x, y);
    await click;
    expect(onToggleKey).toHaveBeenCalledWith('a', 'x');
  },
);

test('the properties that are chosen in the key dock come into view', async () => {
  owner.store.setState({ keyframeMode: 'alight', selected: 'a' });
  const screen = await render(<Owner />);
  const area = document.querySelector('[aria-label="Прокрутка временной шкалы"]') as HTMLElement;
  // False also while the row isn't in the page at all, as rows out of view may be left out.
  const isInView = () =>
    screen
      .getByRole('button', { name: 'Добавить ключ: a, Якорь X' })
      .elements()
      .some((line) => line.getBoundingClientRect().bottom <= area.getBoundingClientRect().bottom);
  expect(isInView()).toBe(false);
  await screen.getByRole('tab', { name: 'Якорь' }).click();
  await expect.poll(isInView).toBe(true);
});

test('a focused key goes by frames and the focus goes with it', async () => {
  await render(<Owner />);
  // A drag with no way sideways is a press: it selects the key and gives it the focus.
  await drag('x1', 0);
  expect(document.activeElement?.contains(diamond('x1'))).toBe(true);
  owner.store.setState({ selectedKeys: ['x1', 'y1'].map((id) => ({ layerId: 'a', property: id[0] as 'x', id })) });
  // One frame and then ten with Shift: both selected keys go from 60 to 71.
  await userEvent.keyboard('{ArrowRight}{Shift>}{ArrowRight}{/Shift}');
  await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}'); // the editor goes to the next key
  expect(owner.framesOf('a', 'y')).toEqual([30, 71, 150]);
  expect(document.activeElement?.contains(diamond('x1'))).toBe(true);
});

test('the playhead follows a press and whoever walks by keyboard, but no focus that comes back', async () => {
  await render(<Owner />);
  const time = () => owner.store.getState().time;
  const goOn = () => owner.store.setState({ time: 1.5 });
  await drag('x1', 0);
  expect(time()).toBe(1);
  // Moves the time off the key, so that a focus which pulled the playhead along would show.
  goOn();
  // As the window and the palette do.
  (diamond('x1') as HTMLElement).blur();
  (diamond('x1') as HTMLElement).focus();
  expect(time()).toBe(1.5);
  await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}');
  (diamond('x1') as HTMLElement).focus();
  goOn();
  await userEvent.keyboard('{Delete}');
  // Deleting passes the focus on to `x2` at 2 s, but the time stays, as nobody walked there.
  await expect.poll(() => document.activeElement).toBe(diamond('x2'));
  expect(time()).toBe(1.5);
  // On a key, ArrowUp goes to the one before it in the line, here `x0` as `x1` is gone, and the
  // playhead follows to frame 30.
  await userEvent.keyboard('{ArrowUp}');
  await expect.poll(() => document.activeElement).toBe(diamond('x0'));
  expect(time()).toBe(0.5);
});

test('whoever deletes keys by keyboard goes on at the next one, and in the end in the same line', async () => {
  await render(<Owner />);
  await drag('x1', 0);
  await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}');
  (diamond('x1') as HTMLElement).focus();
  // Kept from before the deletions, since no diamond is left afterwards from which to find the
  // line.
  const line = diamond('x1').closest('[data-line]');
  await userEvent.keyboard('{Delete}');
  await expect.poll(() => document.activeElement).toBe(diamond('x2'));
  // The focus goes from `x2` to `x0` and, with no key left, to something else in the line.
  await userEvent.keyboard('{Delete}{Delete}');
  await expect.poll(() => owner.framesOf('a', 'x')).toEqual([]);
  expect(line?.contains(document.activeElement)).toBe(true);
});

test('whoever deletes a layer by keyboard goes on at the name of the next one', async () => {
  const screen = await render(<Owner />);
  const name = (layer: string) => screen.getByRole('button', { name: `Открыть слой ${layer}` });
  await expect.element(name('b')).toBeVisible();
  await userEvent.keyboard('{Tab}');
  (name('b').element() as HTMLElement).focus();
  const { project } = owner.store.getState();
  // The layer goes by a change in the store, not by a key press in the panel, and the focused
  // button disappears with it.
  owner.store.setState({ project: { ...project, layers: project.layers.filter(({ id }) => id !== 'b') } });
  await expect.element(name('b')).not.toBeInTheDocument();
  await expect.element(name('a')).toHaveFocus();
});

test('the focus also goes on from keys that the menu or the bar deletes', async () => {
  const screen = await render(<Owner />);
  await drag('x1', 0);
  await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}');
  (diamond('x1') as HTMLElement).focus();
  diamond('x1').dispatchEvent(new MouseEvent('contextmenu', { bubbles: true }));
  await expect.element(screen.getByRole('menu')).toBeVisible();
  // ArrowUp reaches the item that deletes, as the focus on `x2` afterwards shows.
  await userEvent.keyboard('{ArrowUp}{Enter}');
  await expect.poll(() => document.activeElement).toBe(diamond('x2'));

  await userEvent.keyboard('{Enter}');
  const bar = screen.getByRole('group', { name: 'Свойства таймлайна' }).element();
  (screen.getByRole('button', { name: 'Удалить', exact: true }).element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  // Two of the three keys are gone, one by the menu and one by the bar.
  await expect.poll(() => owner.framesOf('a', 'x')).toHaveLength(1);
  await expect.poll(() => bar.contains(document.activeElement)).toBe(true);
});

test('the Tab key goes from line to line, the arrows sideways through one', async () => {
  const screen = await render(<Owner />);
  (screen.getByRole('button', { name: 'Свойства · locked' }).element() as HTMLElement).focus();
  const walked: (string | null | undefined)[] = [];
  for (const key of [
    'Tab',
    'Tab',
    'Tab',
    'Tab',
    'ArrowRight',
    'ArrowRight',
    'ArrowRight',
    'ArrowUp',
    'ArrowUp',
    'ArrowDown',
  ]) {
    await userEvent.keyboard(`{${key}}`);
    const { activeElement: control } = document;
    walked.push(control?.getAttribute('aria-label') ?? control?.textContent);
  }
  // ArrowRight ends on the first key, at 0.5 s. The focus takes the playhead there, so the button
  // of the line now offers to remove a key; ArrowUp goes from the key back to this button, and
  // only from there to the line above.
  expect(walked).toEqual([
    'Свойства · b',
    'Свойства · a',
    'Трансформация',
    'Позиция X',
    'Таймлайн: a, Позиция X',
    'Добавить ключ: a, Позиция X',
    'a, Позиция X, ключ 0.50 с',
    'Удалить ключ: a, Позиция X',
    'Трансформация',
    'Позиция X',
  ]);
});

test('whoever types values goes from field to field with the Tab key, past the headings, and back', async () => {
  const screen = await render(<Owner />);
  await userEvent.click(screen.getByRole('spinbutton', { name: 'Таймлайн: a, Позиция X' }));
  const walked: (string | null | undefined)[] = [];
  const type = async (keys: string) => {
    await userEvent.keyboard(`5${keys}`);
    walked.push(document.activeElement?.getAttribute('aria-label')?.replace('Таймлайн: a, ', ''));
  };
  for (let row = 0; row < 7; row++) await type('{Tab}');
  // Seven typed values have led from X to the height. The eighth is confirmed with Enter, after
  // which Shift and Tab must still go back to the field before, the width.
  await type('{Enter}{Shift>}{Tab}{/Shift}');
  expect(walked).toEqual([
    'Позиция Y',
    'Масштаб X',
    'Масштаб Y',
    'Поворот',
    'Прозрачность',
    'Ширина',
    'Высота',
    'Ширина',
  ]);
});

test('the ruler covers no row to which the arrows lead', async () => {
  const project = timelineProject();
  const layers = Array.from({ length: 30 }, (_, k) => createLayer('star', project, { id: `layer${k}` }));
  owner = createTimelineOwner({ ...project, layers });
  const screen = await render(<Owner />);
  (screen.getByRole('button', { name: 'Свойства' }).first().element() as HTMLElement).focus();
  await userEvent.keyboard('{Tab}');
  // Goes down far enough to scroll the list, so that the way up brings in rows from under the
  // ruler.
  for (let row = 0; row < 12; row++) await userEvent.keyboard('{ArrowDown}');
  const ruler = document.querySelector('[data-ruler]')?.getBoundingClientRect();
  for (let row = 0; row < 12; row++) {
    await userEvent.keyboard('{ArrowUp}');
    expect(document.activeElement?.getAttribute('aria-label')).toContain('Свойства');
    // The ruler stays at the top and could hide a row that is scrolled only to the edge of the
    // area, so a focused row must begin below it.
    expect(document.activeElement?.getBoundingClientRect().top).toBeGreaterThanOrEqual(ruler?.bottom ?? 0);
  }
});

test('only rows and keys in view are in the page, and the tracks slide under a playhead that stands', async () => {
  const project = timelineProject();
  const layers = Array.from({ length: 200 }, (_, k) => createLayer('star', project, { id: `layer${k}` }));
  owner = createTimelineOwner({ ...project, layers: [...layers, ...project.layers] });
  await render(<Owner />);
  expect(document.querySelectorAll('[aria-label^="Открыть слой"]').length).toBeLessThan(30);
  for (let press = 0; press < 3; press++)
    await userEvent.click(page.getByRole('button', { name: 'Масштаб таймлайна' }));
  owner.store.setState({ time: 1 });
  await expect.poll(() => document.querySelector('[data-key-id="x1"]')).not.toBeNull();
  const playhead = () => document.querySelector('[data-playhead]')?.getBoundingClientRect().left;
  const before = { key: diamond('x1').getBoundingClientRect().left, playhead: playhead() };
  owner.store.setState({ time: 1.05 });
  // Three presses on the zoom have made 200 pixels a second into 1600, so 0.05 s slides the key 80
  // pixels to the left while the playhead stays.
  expect(diamond('x1').getBoundingClientRect().left).toBeCloseTo(before.key - 80, 0);
  expect(playhead()).toBe(before.playhead);
});

test('no figure of the ruler is cut beside the zoom', async () => {
  await render(<Owner />);
  const zoom = page.getByRole('button', { name: 'Масштаб таймлайна' });
  await userEvent.click(zoom);
  const { right } = zoom.element().getBoundingClientRect();
  const firstFigure = () => {
    const marks = [...document.querySelectorAll('[data-ruler] [data-time]')];
    return Math.min(...marks.map((mark) => mark.getBoundingClientRect().left + 10)) - right;
  };
  // Goes on by single frames, since a figure is cut only while it slides past the edge.
  for (let time = 0.9; time < 1.5; time += 1 / 60) {
    owner.store.setState({ time });
    await expect.poll(firstFigure, { interval: 5 }).toBeGreaterThanOrEqual(0);
  }
});
