/** Lets those who come at nearly the same time go on together: when nobody is on the way any more, or `patienceMs` after the first. */
export function createMeeting(patienceMs: number) {
  let underway = 0;
  const waiting: (() => void)[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  function goOn(): void {
    clearTimeout(timer);
    timer = undefined;
    for (const each of waiting.splice(0)) each();
  }

  return async <Result>(coming: Promise<Result>): Promise<Result> => {
    underway++;
    try {
      return await coming;
    } finally {
      underway--;
      await new Promise<void>((resolve) => {
        waiting.push(resolve);
        if (!underway) goOn();
        else timer ??= setTimeout(goOn, patienceMs);
      });
    }
  };
}
