import type { EditorState } from './EditorState';

/** Works something out once for each state, however often drawing, hovering and pressing ask for it. */
export function onceForState<Answer extends object>(
  work: (state: EditorState) => Answer | null,
): (state: EditorState) => Answer | null {
  const answers = new WeakMap<EditorState, Answer | null>();
  return (state) => {
    const known = answers.get(state);
    if (known !== undefined) return known;
    const answer = work(state);
    answers.set(state, answer);
    return answer;
  };
}
