/*
 * Turns the tree of timed nodes into speedscope's evented format: a table of names, and a flat
 * list of open and close events that refer to it by index.
 */
import type { FrameCapture, NodeProfile } from './FrameCapture';

/** A capture as a file for the viewer of profiles. */
export function toSpeedscope({ rootProfiles, totalTimeMs }: FrameCapture): string {
  const frames = new Map<string, number>();
  const frameOf = ({ name, nodeId }: NodeProfile) => {
    const label = `${name} (${nodeId})`;
    // A label seen before keeps its index; a new one gets the next, which matches the Map's
    // insertion order used for the table.
    const frame = frames.get(label) ?? frames.size;
    frames.set(label, frame);
    return frame;
  };
  const events: { type: 'O' | 'C'; at: number; frame: number }[] = [];
  const walk = (profile: NodeProfile) => {
    const frame = frameOf(profile);
    events.push({ type: 'O', at: profile.startTime, frame });
    // Children go between their parent's two events, so the events nest properly.
    profile.children.forEach(walk);
    events.push({ type: 'C', at: profile.endTime, frame });
  };
  rootProfiles.forEach(walk);
  const profile = { type: 'evented', name: 'Frame Render', unit: 'milliseconds', startValue: 0, endValue: totalTimeMs };
  const file = {
    $schema: 'https://www.speedscope.app/file-format-schema.json',
    shared: { frames: [...frames.keys()].map((name) => ({ name })) },
    profiles: [{ ...profile, events }],
  };
  return JSON.stringify(file, null, 2);
}
