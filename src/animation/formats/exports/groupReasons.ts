/** A reason, and how many other layers have the same. */
interface ReasonGroup {
  text: string;
  others: number;
}

/** Reasons that differ only in the layer that they begin with, as one. */
export function groupReasons(reasons: readonly string[]): ReasonGroup[] {
  const groups = new Map<string, ReasonGroup>();
  for (const text of reasons) {
    const reason = text.replace(/^(?:«.*?»|“.*?”)/s, '');
    const group = groups.get(reason);
    if (group) group.others++;
    else groups.set(reason, { text, others: 0 });
  }
  return [...groups.values()];
}
