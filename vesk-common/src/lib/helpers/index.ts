export { toCapitalCase } from '../text/capital-case';
export { toDate, toDateTimeString } from '../text/server-dates';
