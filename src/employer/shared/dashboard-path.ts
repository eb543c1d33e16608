/** The home of an employer's account. */
export const EMPLOYER_DASHBOARD = 'employer-dashboard/employer-dashboard';
