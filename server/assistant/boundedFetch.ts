import { Refusal } from '../answers/Refusal';

/** Bytes; an answer that comes word by word has up to 500 for each, and the longest has 32,000. */
const longestAnswer = 16_000_000;

/** `fetch` for servers that others run: an answer without an end is given up, and fills no memory. */
export const boundedFetch: typeof fetch = async (...request) => {
  const answer = await fetch(...request);
  let size = 0;
  const bounded = new TransformStream<Uint8Array, Uint8Array>({
    transform(chunk, controller) {
      size += chunk.byteLength;
      if (size > longestAnswer) controller.error(new Refusal(502, 'Ответ провайдера ИИ слишком длинный.'));
      else controller.enqueue(chunk);
    },
  });
  return new Response(answer.body?.pipeThrough(bounded) ?? null, answer);
};
