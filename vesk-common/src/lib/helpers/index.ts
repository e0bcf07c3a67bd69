export { toCapitalCase } from './capital-case';
export { toDate, toDateTimeString } from './server-dates';
