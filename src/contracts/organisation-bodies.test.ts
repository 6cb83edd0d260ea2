import { expect, test } from "vitest";
import { failures } from "./failures";
import {
  ChangeCostCenter,
  ChangeDepartment,
  CreateCostCenter,
  CreateLocation,
  PublishJobDescription,
} from "./organisation-bodies";

const branchId = "00000000-0000-0000-0000-000000000000";

test.each([
  [CreateCostCenter, { nameAr: null, code: "A" }, ["nameAr REQUIRED"]],
  [CreateCostCenter, { nameAr: "  ", code: 5 }, ["nameAr INVALID_VALUE", "code INVALID_VALUE"]],
  [CreateCostCenter, { nameEn: "Sales" }, ["code REQUIRED"]],
  [ChangeCostCenter, {}, ["REQUIRED"]],
  [ChangeCostCenter, { code: null }, ["code INVALID_VALUE"]],
  [ChangeDepartment, { code: null }, []],
  [CreateLocation, { nameEn: "HQ", branchId, latitude: "90.000000", longitude: "180" }, []],
  [CreateLocation, { nameEn: "HQ", branchId, latitude: "-91" }, ["latitude INVALID_VALUE"]],
  [CreateLocation, { nameEn: "HQ", branchId, latitude: "91.1234567" }, ["latitude INVALID_DECIMAL"]],
  [CreateLocation, { nameEn: "HQ", branchId, geofenceRadiusM: 9 }, ["geofenceRadiusM TOO_SMALL"]],
  [PublishJobDescription, { contentEn: "a < b" }, []],
  [PublishJobDescription, { contentEn: "line\n</p>" }, ["contentEn INVALID_FORMAT"]],
  [PublishJobDescription, { contentAr: null }, ["contentAr REQUIRED"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});
