/** Facts about a page for its route's `meta`. */
export const signedIn = { requiresAuth: true }
export const alone = { withoutMenu: true }
