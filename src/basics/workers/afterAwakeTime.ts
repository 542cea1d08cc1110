/**
 * Runs `late` after so many milliseconds, unless the result is called before. They are counted in four parts, since timers go on while a device sleeps:
 * whoever it wakes still has most of the time.
 */
export function afterAwakeTime(limitMs: number, late: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const wait = (parts: number) => {
    timer = setTimeout(() => (parts > 1 ? wait(parts - 1) : late()), limitMs / 4);
  };
  wait(4);
  return () => clearTimeout(timer);
}
