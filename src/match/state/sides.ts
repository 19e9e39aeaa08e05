// How the seats of the boards for four lie around the device: 0 and 1 at the left, 1 and 2 across.

export const isAtLeft = (seat: number) => seat < 2;

/** The player sits across the device and reads upside down. */
export const isFar = (seat: number) => seat === 1 || seat === 2;
