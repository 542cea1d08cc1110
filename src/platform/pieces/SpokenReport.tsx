import { useEffect, useState } from 'react';

interface SpokenReportProps {
  /** Tells each text as it comes, until its result is called. Another function is followed anew. */
  follow(tell: (text: string) => void): () => void;
}

/** Tells those who hear the page what the others see happen on it. */
export function SpokenReport({ follow }: SpokenReportProps) {
  const [{ count, text }, setReport] = useState({ count: 0, text: '' });
  useEffect(() => follow((text) => setReport(({ count }) => ({ count: count + 1, text }))), [follow]);
  return (
    <div aria-live="polite" className="unseen">
      {/* The same words are only said again when they are new on the page. */}
      <span key={count}>{text}</span>
    </div>
  );
}
