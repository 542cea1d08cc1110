import { useLayoutEffect, useState } from 'react';
import { SpringAnimator, type SpringValues } from './SpringAnimator';

/** A component's own animator. `render` writes styles directly, so that motion never draws the component again. */
export function useSpring(values: SpringValues, render: (values: SpringValues) => void): SpringAnimator {
  const [animator] = useState(() => new SpringAnimator(values, render));
  animator.setRenderer(render);
  useLayoutEffect(() => {
    animator.mount();
    return () => animator.unmount();
  }, [animator]);
  return animator;
}
