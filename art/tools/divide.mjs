// Divides an atlas into sheets, so that what is seen first need not wait for the rest.

/**
 * Gives the sheets of an atlas by their paths, { "image/common.lobby": … }. `sheets` has a pattern for each: a sheet
 * takes what its pattern matches of the pictures that are left. What none of them takes lies on the sheet `path`.
 * The game finds a frame on whatever sheet it lies.
 */
export function divide(path, { scale, quality, pictures, sheets = {} }) {
  const left = { ...pictures };
  const take = ([sheet, pattern]) => {
    const names = Object.keys(left).filter((name) => pattern.test(name));
    const taken = Object.fromEntries(names.map((name) => [name, left[name]]));
    for (const name of names) delete left[name];
    return [`${path}.${sheet}`, { scale, quality, pictures: taken }];
  };
  const divided = Object.entries(sheets).map(take);
  return Object.fromEntries([[path, { scale, quality, pictures: left }], ...divided]);
}
