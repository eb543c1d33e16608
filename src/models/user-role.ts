/** A "member" manages groups: sees and changes only their properties. */
export type UserRole = 'owner' | 'admin' | 'member';
