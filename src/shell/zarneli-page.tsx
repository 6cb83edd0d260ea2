import { Navigate } from "@tanstack/react-router";

/** The address of the employee's own space, to which the frame turns on the way. */
export const ZarneliPage = () => <Navigate to="/" replace />;
