/** The path of an employer's home. */
export const EMPLOYER_DASHBOARD = 'employer-dashboard/employer-dashboard';
