import { isReducedMotion } from './reducedMotion';
import {
  createSpring,
  defaultSpring,
  isMoving,
  type Spring,
  type SpringParameters,
  settle,
  stepSpring,
} from './Spring';
import { joinLoop, keepMoving, leaveLoop, rest } from './springLoop';

/** Positions by the name of their channel. */
export type SpringValues = Record<string, number>;

/** Moves named numbers on springs and hands them to a callback that writes them straight onto elements. */
export class SpringAnimator {
  readonly springs: Record<string, Spring> = {};
  /** What was painted last. */
  readonly values: SpringValues;
  private render: (values: SpringValues) => void;
  private isLive = false;
  private isPainting = false;

  constructor(values: SpringValues, render: (values: SpringValues) => void) {
    this.values = { ...values };
    this.render = render;
    for (const [name, value] of Object.entries(values)) this.springs[name] = createSpring(value);
  }

  setRenderer(render: (values: SpringValues) => void): void {
    this.render = render;
  }

  mount(): void {
    this.isLive = true;
    joinLoop(this);
    this.paint();
  }

  unmount(): void {
    this.isLive = false;
    this.stop();
    leaveLoop(this);
  }

  /** Sends channels to new targets, all with one pair of parameters or each with its own. A new channel shows at its target at once. */
  to(targets: SpringValues, parameters: SpringParameters | Record<string, SpringParameters> = defaultSpring): void {
    for (const [name, target] of finiteEntries(targets)) {
      const [k, c] = isPair(parameters) ? parameters : (parameters[name] ?? defaultSpring);
      this.springs[name] ??= createSpring(target);
      Object.assign(this.springs[name], { target, k, c });
    }
    if (!this.isLive) return;
    if (isReducedMotion() || document.hidden) this.finish();
    else if (this.moving()) keepMoving(this);
  }

  /** Puts channels where they belong, without motion. */
  jump(values: SpringValues): void {
    for (const [name, value] of finiteEntries(values)) {
      this.springs[name] ??= createSpring(value);
      settle(this.springs[name], value);
    }
    if (!this.moving()) rest(this);
    if (this.isLive) this.paint();
  }

  /** Pushes channels, in units per second. */
  kick(speeds: SpringValues): void {
    if (isReducedMotion()) return;
    for (const [name, speed] of finiteEntries(speeds)) if (this.springs[name]) this.springs[name].v += speed;
    if (this.isLive) keepMoving(this);
  }

  get(name: string): number {
    return this.springs[name]?.x ?? 0;
  }

  speed(name: string): number {
    return this.springs[name]?.v ?? 0;
  }

  /** Leaves every channel where it is. */
  stop(): void {
    for (const spring of Object.values(this.springs)) settle(spring, spring.x);
    rest(this);
  }

  /** Brings every channel to its target at once. */
  finish(): void {
    for (const spring of Object.values(this.springs)) settle(spring, spring.target);
    rest(this);
    if (this.isLive) this.paint();
  }

  moving(): boolean {
    return Object.values(this.springs).some(isMoving);
  }

  /** A callback that moves the animator again doesn't paint a second time. */
  paint(): void {
    if (this.isPainting) return;
    this.isPainting = true;
    try {
      for (const name in this.springs) this.values[name] = this.springs[name].x;
      this.render(this.values);
    } finally {
      this.isPainting = false;
    }
  }

  advance(seconds: number): void {
    if (!this.isLive) {
      rest(this);
      return;
    }
    let isStillMoving = false;
    for (const name in this.springs) if (stepSpring(this.springs[name], seconds)) isStillMoving = true;
    if (!isStillMoving) rest(this);
    this.paint();
  }
}

function isPair(parameters: SpringParameters | Record<string, SpringParameters>): parameters is SpringParameters {
  return Array.isArray(parameters);
}

function finiteEntries(values: SpringValues): [string, number][] {
  return Object.entries(values).filter(([, value]) => Number.isFinite(value));
}
