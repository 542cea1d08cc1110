/** What joining two versions gives, or nothing where it refuses them, so that both are kept. Faults in the code come through. */
export function unlessRefused<Joined>(join: () => Joined): Joined | undefined {
  try {
    return join();
  } catch (failure) {
    if (failure instanceof TypeError || failure instanceof RangeError) throw failure;
    return undefined;
  }
}
