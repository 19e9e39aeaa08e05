/// <reference types="facebook-instant-games" />

/** How the Instant Games host has opened the game: from where ("THREAD" for a conversation), and by which share. */
export function instantEntry(): { from: string; shareData: string } {
  const data = FBInstant.getEntryPointData() as { shareData?: string } | null;
  return { from: FBInstant.context.getType(), shareData: data?.shareData ?? '' };
}
