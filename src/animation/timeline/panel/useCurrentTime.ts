import { useAtTime } from './useTimeline';

/** The current time, for editors that show little else: they are drawn again with every frame. */
export function useCurrentTime(): number {
  return useAtTime((time) => time);
}
