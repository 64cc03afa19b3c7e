/** "1.2.3" as its parts and as one number, 123. A part counts its leading digits; a missing one is 0. */
export function Utils_SplitVersion(Version: string) {
  const [Major, Minor, Revision] = [0, 1, 2].map(
    (part) => Number.parseInt(Version.split('.')[part], 10) || 0,
  );
  return { Major, Minor, Revision, Number: Major * 100 + Minor * 10 + Revision };
}

/** Part by part, so that 1.10 is newer than 1.9. */
export const isNewer = (one: string, other: string): boolean => {
  const [a, b] = [Utils_SplitVersion(one), Utils_SplitVersion(other)];
  return (a.Major - b.Major || a.Minor - b.Minor || a.Revision - b.Revision) > 0;
};
