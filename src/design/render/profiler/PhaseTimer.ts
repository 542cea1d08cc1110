/** How long the named parts of a frame take on average. Each shows in the developer tools, on a track of its own. */
export class PhaseTimer {
  enabled = false;
  readonly averages = new Map<string, number>();
  readonly #starts = new Map<string, number>();

  beginPhase(name: string): void {
    if (this.enabled) this.#starts.set(name, performance.now());
  }

  endPhase(name: string): void {
    const start = this.#starts.get(name);
    if (start === undefined) return;
    this.#starts.delete(name);
    const duration = performance.now() - start;
    const average = this.averages.get(name) ?? duration;
    this.averages.set(name, average + (duration - average) * 0.05);
    const track = { dataType: 'track-entry', track: 'Renderer', trackGroup: 'Quirefield', color: colorOf(name) };
    performance.measure(name, { start, detail: { devtools: track } });
    // Who watches has got it; kept for nobody, it would only fill the memory.
    performance.clearMeasures(name);
  }

  clearPhases(): void {
    this.averages.clear();
    this.#starts.clear();
  }
}

function colorOf(phase: string): string {
  const own = phaseColors[phase];
  if (own) return own;
  if (phase.startsWith('render:')) return 'secondary';
  return phase.startsWith('layout:') ? 'secondary-dark' : 'secondary-light';
}

const phaseColors: Readonly<Record<string, string | undefined>> = {
  frame: 'primary',
  'render:flush': 'tertiary-dark',
  'render:recordPicture': 'tertiary',
};
